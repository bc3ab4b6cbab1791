using Engine.Assets;
using Engine.Drawing;
using Tesk.Conditions;
using Tesk.Core.Data;
using Tesk.DataStructures;
using Tesk.Localization;
using Tesk.News.NewsComponent;
using Tesk.Serialization;
using Tesk.View.Windows;

namespace Tesk.News;

/// <summary>What a news says: by entries of the text tables, or as it stands when it came from outside.</summary>
public sealed class NewsTextConfig
{
    public string _TitlePlain = "";
    public LocalizedTextField? _TitleLocalized;
    public string _DescPlain = "";
    public LocalizedTextField? _DescLocalized;
    public string _ShortTextContentPlain = "";
    public LocalizedTextField? _ShortTextContentLocalized;

    public string GetTitle() => Choose(_TitleLocalized, _TitlePlain);

    public string GetDesc() => Choose(_DescLocalized, _DescPlain);

    public string GetShortTextDesc() => Choose(_ShortTextContentLocalized, _ShortTextContentPlain);

    internal static string Choose(LocalizedTextField? localized, string plain)
    {
        try
        {
            return localized is { IsEmpty: false } ? localized.ToString() : plain;
        }
        catch (Exception failure)
        {
            Debug.LogException(failure);
            return plain;
        }
    }
}

/// <summary>When a news is shown, and the period that it tells about. Dates without a zone are universal.</summary>
public sealed class NewsTimeConfig
{
    public bool _HasLimitedDuration;
    public UDateTime? _StartTime;
    public UDateTime? _EndTime;
    public bool _HasDisplayInterval;
    public UDateTime? _DisplayIntervalStart;
    public UDateTime? _DisplayIntervalEnd;

    public DateTime StartTime => Universal(_StartTime);

    public DateTime EndTime => Universal(_EndTime);

    public DateTime ShowIntervalStart => Universal(_DisplayIntervalStart);

    public DateTime ShowIntervalEnd => Universal(_DisplayIntervalEnd);

    private static DateTime Universal(UDateTime? date)
    {
        DateTime value = date;
        return value.Kind == DateTimeKind.Unspecified ? DateTime.SpecifyKind(value, DateTimeKind.Utc) : value.ToUniversalTime();
    }
}

/// <summary>One news as written.</summary>
[JsonTypeName("NewsEntry")]
public sealed class NewsEntry
{
    public string _ID = "";
    public NewsTextConfig _TextConfig = new();
    public NewsTimeConfig _TimeConfig = new();

    /// <summary>Whether a tap in the list does what the news is about, without opening it.</summary>
    public bool _IsDirectAction;

    /// <summary>Whether it may come by itself.</summary>
    public bool _IsPopup;

    public string _ControlText = "";
    public string _ControlExpression = "";
    public List<ANewsComponent> _Components = [];
    public string _MainGraphicUrl = "";
    public Sprite? _MainGraphicSprite;
    public float _Priority;
    public bool _OnlyForDevs;
    public ICondition? _displayCondition;
}

/// <summary>All news, the most important first.</summary>
public sealed class NewsConfig : EnhancedDataAsset
{
    public List<NewsEntry> _News = [];

    /// <summary>Shows one news.</summary>
    public WindowDefinition? _WindowDefinition;

    /// <summary>Shows one that is only a picture.</summary>
    public WindowDefinition? _ImageOnlyNewsWindow;

    public override void Check(DataReport report)
    {
        report.Require(_News.TrueForAll(static entry => entry._ID.Length > 0), nameof(_News), "need ids");
        report.Require(_News.DistinctBy(static entry => entry._ID).Count() == _News.Count, nameof(_News), "two have one id");
    }
}
