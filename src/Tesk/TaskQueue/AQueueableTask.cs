using Tesk.Conditions;

namespace Tesk.TaskQueue;

/// <summary>Something that comes to the player by itself: a queue runs one after the other, the lowest priority first.</summary>
public abstract class AQueueableTask(int priority = 0) : IComparable<AQueueableTask>
{
    public int _Priority = priority;
    public ICondition? _Condition;

    public int Priority => _Priority;

    public ICondition? Condition => _Condition;

    /// <summary>Whether the queue forgets the task when it runs.</summary>
    public bool OnceFlag { get; set; }

    public int CompareTo(AQueueableTask? other) => other == this ? 0 : other is null ? 1 : Priority.CompareTo(other.Priority);

    /// <summary>The next task waits for its end. An <see cref="InterruptQueueException"/> ends the whole run.</summary>
    public abstract Task Execute(CancellationToken token);
}

/// <summary>A task throws it to end the run of its queue without a word.</summary>
public sealed class InterruptQueueException : Exception;
