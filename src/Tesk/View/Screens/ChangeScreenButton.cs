using Engine.Objects;
using Engine.Ui.Controls;
using Tesk.Core.GlobalManager;

namespace Tesk.View.Screens;

/// <summary>Beside a button: leads to a screen.</summary>
public sealed class ChangeScreenButton : Component
{
    public ScreenDefinition? _Definition;

    private Button? _button;

    public Button? Button => _button ??= Find<Button>();

    protected override void OnActivate() => Button?.Clicked.AddListener(OnClick);

    protected override void OnDeactivate() => Button?.Clicked.RemoveListener(OnClick);

    private void OnClick()
    {
        if (_Definition is not null)
            AGame.Service<ScreenManager>()?.ChangeScreen(_Definition);
    }
}
