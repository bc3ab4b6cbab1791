using System.Numerics;
using Engine.Objects;
using Engine.Ui;
using Engine.Ui.Controls;
using Engine.Ui.Layout;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.News;
using Tesk.View.Windows;

namespace Entities.News;

/// <summary>All news, new ones first; a button adds more. What is read meanwhile keeps its place, so that nobody taps another one.</summary>
public sealed class NewsWindowController : WindowController
{
    public static readonly Template<NewsWindowController> Template = new("Windows/News", static () => Kit.Window("News/News", Fill));

    private const int STEP = 3;
    private const float MAX_HEIGHT = 830;

    public required ScrollView _Scroll;
    public required SceneObject _List;
    public required LayoutElement _Place;

    private readonly HashSet<string> _readBefore = [];
    private int _shownCount = STEP;

    protected override void PrepareToOpenWindow()
    {
        _shownCount = STEP;
        _readBefore.Clear();
        _readBefore.UnionWith(AGame.Need<NewsManager>().NewsInstances.Where(static news => news.HasBeenOpened()).Select(static news => news.ID));
        _Scroll.NormalizedPosition = Vector2.UnitY;
        Rebuild();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        AGame.Service<NewsManager>()?.OnNewsChanged.AddListener(Rebuild);
    }

    protected override void OnDispose()
    {
        AGame.Service<NewsManager>()?.OnNewsChanged.RemoveListener(Rebuild);
        base.OnDispose();
    }

    /// <summary>A news that was opened over the list counts as read now.</summary>
    protected override void OnWindowFocusChange(bool hasFocus)
    {
        base.OnWindowFocusChange(hasFocus);
        if (hasFocus)
            Rebuild();
    }

    private static NewsWindowController Fill(WindowFrame frame)
    {
        var area = Kit.Box(frame.Body, "News");
        area.Rectangle.Place(new Vector2(.5f), Vector2.Zero, new Vector2(476, MAX_HEIGHT));
        var place = area.Add(new LayoutElement());
        area.Add<Mask>();
        var scroll = area.Add(new ScrollView());
        var list = Kit.Column(area, spacing: 18);
        list.Find<VerticalLayout>()!.Padding = new Padding(0, 14, 0, 6);
        (list.Rectangle.AnchorMin, list.Rectangle.AnchorMax, list.Rectangle.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(.5f, 1));
        list.Add(new ContentFitter { FitsWidth = false });
        (scroll.Content, scroll.Viewport) = (list.Rectangle, area.Rectangle);
        return new NewsWindowController { _Scroll = scroll, _List = list, _Place = place };
    }

    private void Rebuild()
    {
        foreach (var child in _List.Children.ToArray())
            child.DestroyNow();

        var news = AGame.Need<NewsManager>().NewsInstances
            .OrderBy(news => _readBefore.Contains(news.ID))
            .ThenByDescending(static news => news.Priority)
            .ThenByDescending(static news => news.HasTimerInfo ? news.TimeConfig.StartTime : DateTime.MinValue)
            .ThenByDescending(static news => news.TimeConfig._HasDisplayInterval ? news.TimeConfig.ShowIntervalStart : DateTime.MinValue)
            .ToList();
        float height = 20;
        for (int i = 0; i < Math.Min(_shownCount, news.Count); i++)
        {
            var card = NewsInstancePreviewButtonController.Create(_List, news[i], isLarge: i == 0);
            card.Changed = Rebuild;
            height += card.Object.Rectangle.SizeDelta.Y + 18;
        }

        if (news.Count > _shownCount)
        {
            AddMoreButton(Math.Min(STEP, news.Count - _shownCount));
            height += 78;
        }

        _Place.MinHeight = _Place.PreferredHeight = Math.Min(height, MAX_HEIGHT);
    }

    private void AddMoreButton(int count)
    {
        var row = Kit.Row(_List, 60, sharesWidth: false);
        var more = Kit.Button(row, "").Sized(298, 58);
        more.Label.Show("News/ShowMore", ("count", count));
        more.Clicked.AddListener(() =>
        {
            _shownCount += STEP;
            Rebuild();
        });
    }
}
