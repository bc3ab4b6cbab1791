using Engine.Text;
using Engine.Ui.Controls;
using Tesk.View.Windows;

namespace Tesk.GameServices.Common;

public class GameServicesError(string? errorMessage)
{
    public string? ErrorMessage => errorMessage;
}

public sealed class GameServicesRequestFailedError(BackendRequestFailedException? errorException) : GameServicesError(errorException?.Message)
{
    public BackendRequestFailedException? ErrorException => errorException;
}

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
