namespace Testing;

/// <summary>Measures what work allocates that is done again and again.</summary>
public static class Garbage
{
    private const int TRIES = 5;

    /// <returns>
    /// The bytes of the best try. Now and then the runtime allocates something of its own on any thread, such as a larger
    /// cache for casts; what the work itself needs comes each time.
    /// </returns>
    public static long Of(Action work)
    {
        long least = long.MaxValue;
        for (int i = 0; i < TRIES && least > 0; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        return least;
    }
}
