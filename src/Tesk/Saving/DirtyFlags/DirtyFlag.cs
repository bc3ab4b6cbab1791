namespace Tesk.Saving;

/// <summary>How soon a change has to be on disk. A flag only rises until its object was saved.</summary>
public enum DirtyFlag
{
    NoChange = 0,

    /// <summary>Only when somebody calls for a save.</summary>
    Manual = 1,
    OnAppPause = 2,
    WithinOneSecond = 3,

    /// <summary>At the end of this frame, or when the write that still runs has ended. Not for what changes all the time.</summary>
    OnEndOfFrame = 4,

    /// <summary>Inside the call that raises the flag.</summary>
    Immediate = 5,
}

/// <summary>When a storage is written by itself.</summary>
public enum SavingTime
{
    None = 0,
    ApplicationPaused = 1,
    OneSecond = 2,
    EndOfFrame = 3,
}

/// <summary>Something that remembers how soon it has to be saved.</summary>
public interface IDirtyFlag
{
    DirtyFlag DirtyFlagValue { get; }

    bool IsDirty => DirtyFlagValue != DirtyFlag.NoChange;

    /// <summary>A flag that is as high already stays.</summary>
    void SetDirty(DirtyFlag dirtyFlag);

    void ClearDirty();
}
