namespace Tesk.Core.GlobalManager;

/// <summary>Tells the game whether it has work at the end of a frame; while it has none it isn't called.</summary>
public abstract class AEndOfFrameHandler : IOnEndOfFrameHandler
{
    public virtual event Action<object, bool>? OnEndOfFrameCallbackChange;

    public virtual bool EndOfFrameCallbackEnabled
    {
        get;
        protected set
        {
            if (field == value)
                return;

            field = value;
            OnEndOfFrameCallbackChange?.Invoke(this, value);
        }
    } = true;

    public abstract void OnEndOfFrame();
}
