using Engine.Logging;

namespace Engine.Frames;

public static class TaskExtensions
{
    /// <summary>For tasks that nobody awaits: a failure is logged under the owner's name, a cancellation is a quiet end.</summary>
    public static void Forget(this Task task, string owner)
    {
        if (!task.IsCompletedSuccessfully)
            _ = Watch(task, owner);
    }

    public static void Forget(this ValueTask task, string owner)
    {
        if (!task.IsCompletedSuccessfully)
            _ = Watch(task.AsTask(), owner);
    }

    private static async Task Watch(Task task, string owner)
    {
        try
        {
            // Only the loop is sure to come back here: another context, such as a test runner's, would wait for a call that nobody makes.
            await task.ConfigureAwait(SynchronizationContext.Current is MainThread);
        }
        catch (OperationCanceledException)
        {
            // Work that ends with its owner is no failure.
        }
        catch (Exception failure)
        {
            Log.Exception($"[{owner}] A task failed.", failure);
        }
    }
}
