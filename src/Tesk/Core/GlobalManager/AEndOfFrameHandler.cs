namespace Tesk.Core.GlobalManager;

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
