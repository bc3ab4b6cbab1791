using Engine.Device;
using Engine.Drawing;
using Engine.Text;
using Engine.Ui.Controls;
using Entities.Messages;
using Tesk.Core.GlobalManager;
using Tesk.DataStructures.Variables;
using Tesk.GameServices.Authentication;
using Tesk.Localization;
using Tesk.View;

namespace Entities.Authentication.View;

/// <summary>Shows a text that belongs to the account and copies it on request.</summary>
public abstract class ACopiedView : AViewBehaviour
{
    public Button? _CopyButton;
    public LocalizedTextField _CopiedText = new("Profile/Copied");

    protected abstract Label? Label { get; }

    protected abstract string Text { get; }

    protected override void OnCreate()
    {
        base.OnCreate();
        _CopyButton?.Clicked.AddListener(Copy);
    }

    protected override void OnShow()
    {
        base.OnShow();
        Label?.Text = Text;
    }

    private void Copy()
    {
        if (Text.Length == 0)
            return;

        App.Device.Clipboard = Text;
        AGame.Service<MessagesManager>()?.SpawnHintPopupMessage(_CopiedText.GetText(), Color.White, this);
    }
}

/// <summary>The number by which the player is known to those who help him.</summary>
public sealed class UserIdView : ACopiedView
{
    public Label? _IdText;
    public AVariable<string> _PlayerIdVariable = null!;

    protected override Label? Label => _IdText;

    protected override string Text => _PlayerIdVariable.GetValue() ?? "";
}

/// <summary>What others call the player.</summary>
public sealed class UserNameView : ACopiedView
{
    public Label? _FullNameText;
    public AVariable<string> _PlayerNameVariable = null!;

    protected override Label? Label => _FullNameText;

    protected override string Text => AuthenticationManager.SplitNameAndSuffix(_PlayerNameVariable.GetValue()).Name;
}
