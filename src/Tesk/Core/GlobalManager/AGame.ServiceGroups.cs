using System.Diagnostics.CodeAnalysis;

namespace Tesk.Core.GlobalManager;

/// <summary>Several services at once. Those that are there are delivered even when others are missing.</summary>
public abstract partial class AGame
{
    public static bool TryGetServices<T1, T2>([NotNullWhen(true)] out T1? s1, [NotNullWhen(true)] out T2? s2)
        where T1 : class where T2 : class =>
        TryGetService(out s1) & TryGetService(out s2);

    public static bool TryGetServices<T1, T2, T3>(
        [NotNullWhen(true)] out T1? s1, [NotNullWhen(true)] out T2? s2, [NotNullWhen(true)] out T3? s3)
        where T1 : class where T2 : class where T3 : class =>
        TryGetService(out s1) & TryGetServices(out s2, out s3);

    public static bool TryGetServices<T1, T2, T3, T4>(
        [NotNullWhen(true)] out T1? s1, [NotNullWhen(true)] out T2? s2, [NotNullWhen(true)] out T3? s3,
        [NotNullWhen(true)] out T4? s4)
        where T1 : class where T2 : class where T3 : class where T4 : class =>
        TryGetService(out s1) & TryGetServices(out s2, out s3, out s4);

    public static bool TryGetServices<T1, T2, T3, T4, T5>(
        [NotNullWhen(true)] out T1? s1, [NotNullWhen(true)] out T2? s2, [NotNullWhen(true)] out T3? s3,
        [NotNullWhen(true)] out T4? s4, [NotNullWhen(true)] out T5? s5)
        where T1 : class where T2 : class where T3 : class where T4 : class where T5 : class =>
        TryGetService(out s1) & TryGetServices(out s2, out s3, out s4, out s5);

    public static bool TryGetServices<T1, T2, T3, T4, T5, T6>(
        [NotNullWhen(true)] out T1? s1, [NotNullWhen(true)] out T2? s2, [NotNullWhen(true)] out T3? s3,
        [NotNullWhen(true)] out T4? s4, [NotNullWhen(true)] out T5? s5, [NotNullWhen(true)] out T6? s6)
        where T1 : class where T2 : class where T3 : class where T4 : class where T5 : class where T6 : class =>
        TryGetService(out s1) & TryGetServices(out s2, out s3, out s4, out s5, out s6);
}
