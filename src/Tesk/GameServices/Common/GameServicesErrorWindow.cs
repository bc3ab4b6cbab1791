using Engine.Text;
using Engine.Ui.Controls;
using Tesk.View.Windows;

namespace Tesk.GameServices.Common;

/// <summary>What went wrong with the backend, in words for the player.</summary>
public class GameServicesError(string? errorMessage)
{
    public string? ErrorMessage => errorMessage;
}

/// <summary>Keeps the backend's refusal itself beside its message.</summary>
public sealed class GameServicesRequestFailedError(BackendRequestFailedException? errorException) : GameServicesError(errorException?.Message)
{
    public BackendRequestFailedException? ErrorException => errorException;
}

/// <summary>What a <see cref="GameServicesErrorWindow"/> is opened with.</summary>
public sealed class GameServicesErrorWindowContext(GameServicesError? error)
{
    public GameServicesError? Error => error;
}

/// <summary>Says why the backend did not answer. Closing it tries again.</summary>
public sealed class GameServicesErrorWindow : BaseWindowController
{
    public required Button _TryAgainButton;
    public required Label _ErrorMessageText;

    public override void PrepareToOpenWindow(object? context)
    {
        base.PrepareToOpenWindow(context);
        if (context is not GameServicesErrorWindowContext error)
        {
            Debug.LogError("No error context!");
            return;
        }

        _ErrorMessageText.Text = error.Error?.ErrorMessage ?? "";
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _TryAgainButton.Clicked.AddListener(() => CloseWindow());
    }
}
