using Engine.Objects;
using Engine.Text;
using Tesk.Core.GlobalManager;

namespace Tesk.Core.Utils;

/// <summary>Writes a version into a label: that of the running game unless another one is set.</summary>
public sealed class GameVersionDisplay : Component
{
    /// <summary>Null takes the label of the display's own object.</summary>
    public Label? _VersionText;
    public VersionFormat _VersionFormat = new() { Depth = 4, Prefix = "v.", LeadingZeros = "0223" };
    public bool _UseCurrentVersion = true;
    public GameVersion? _Version;

    /// <param name="version">Null shows zeros.</param>
    public void SetVersion(IVersion? version)
    {
        _VersionText?.Text = (version ?? Version.ZERO_VERSION).GetString(_VersionFormat);
    }

    protected override void OnCreate() => _VersionText ??= Find<Label>();

    protected override void OnStart() => SetVersion(_UseCurrentVersion ? AGame.Instance?.GameVersion : _Version);
}
