using Tesk.Data;

namespace Tesk.TaskQueue;

/// <summary>Queues that would cover the same picture: one of them runs at a time.</summary>
public sealed class TaskQueueCategoryDefinition : AUniqueDefinition
{
    public TaskQueueDefinition? CurrentExecutingTaskQueue { get; internal set; }

    public bool IsExecuting => CurrentExecutingTaskQueue is not null;

    public Task Initialize()
    {
        CurrentExecutingTaskQueue = null;
        return Task.CompletedTask;
    }
}
