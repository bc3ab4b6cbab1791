using Engine.Frames;

namespace Entities.Artwork;

/// <summary>Takes pictures while the player looks at something else, so that the screen with them opens complete.</summary>
public static class PicturesAhead
{
    private const double SECONDS_BEFORE = 1;
    private const double SECONDS_APART = .1;

    /// <param name="pictures">Each is taken when the next one is asked for.</param>
    /// <param name="life">Ends it.</param>
    public static async Task Take(IEnumerable<object?> pictures, CancellationToken life)
    {
        await Wait.Seconds(SECONDS_BEFORE, unscaled: true, life);
        foreach (var _ in pictures)
            await Wait.Seconds(SECONDS_APART, unscaled: true, life);
    }
}
