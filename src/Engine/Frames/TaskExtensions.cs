using Engine.Logging;

namespace Engine.Frames;

/// <summary>Starts work that nobody waits for without losing sight of its failures.</summary>
public static class TaskExtensions
{
    /// <summary>For tasks that nobody awaits: a failure is logged under the owner's name, a cancellation is a quiet end.</summary>
    public static void Forget(this Task task, string owner)
    {
        // Told where the task ends. An await would go back to where it began, which need not be there any more.
        if (!task.IsCompletedSuccessfully)
            task.ContinueWith(
                Tell, owner, CancellationToken.None,
                TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
    }

    private static void Tell(Task task, object? owner)
    {
        // Work that ends with its owner is no failure.
        if (task.Exception?.InnerException is { } failure and not OperationCanceledException)
            Log.Exception($"[{owner}] A task failed.", failure);
    }
}
