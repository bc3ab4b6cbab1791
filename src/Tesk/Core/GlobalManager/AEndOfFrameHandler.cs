namespace Tesk.Core.GlobalManager;

/// <summary>Tells the game whether it has work at the end of a frame; while it has none it isn't called.</summary>
public abstract class AEndOfFrameHandler : IOnEndOfFrameHandler
{
    private bool _endOfFrameCallbackEnabled = true;

    public virtual event Action<object, bool>? OnEndOfFrameCallbackChange;

    public virtual bool EndOfFrameCallbackEnabled
    {
        get => _endOfFrameCallbackEnabled;
        protected set
        {
            if (_endOfFrameCallbackEnabled == value)
                return;

            _endOfFrameCallbackEnabled = value;
            OnEndOfFrameCallbackChange?.Invoke(this, value);
        }
    }

    public abstract void OnEndOfFrame();
}
