using System.Diagnostics.CodeAnalysis;

namespace Tesk.Core.Utils;

/// <summary>
/// Walks and searches of queries. Unlike <see cref="CollectionUtils"/>, they report an empty sequence as a miss.
/// </summary>
public static class QuerySequenceUtils
{
    public static void ForEach<T>(IEnumerable<T> source, Action<T> action) => CollectionUtils.ForEach(source, action);

    public static bool TryGetFirst<T>(IEnumerable<T> source, [MaybeNullWhen(false)] out T resultValue) =>
        CollectionUtils.TryGetFirst(source, static _ => true, out resultValue);

    public static bool TryGetFirst<T>(
        IEnumerable<T> source, Func<T, bool>? predicate, [MaybeNullWhen(false)] out T result) =>
        CollectionUtils.TryGetFirst(source, predicate, out result);

    public static bool TryGetFirst<T, TResult>(
        IEnumerable<T> source,
        Func<T, bool>? predicate,
        Func<T, TResult>? resultGetter,
        [MaybeNullWhen(false)] out TResult resultValue) =>
        CollectionUtils.TryGetFirst(source, predicate, resultGetter, out resultValue);
}
