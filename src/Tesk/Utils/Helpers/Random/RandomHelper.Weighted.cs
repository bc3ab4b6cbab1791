namespace Tesk.Utils.Helpers.Random;

/// <summary>Draws in which some things are likelier than others.</summary>
public static partial class RandomHelper
{
    /// <summary>An item that says itself how likely it is.</summary>
    public interface IWeightedItem
    {
        float Weight { get; }
    }

    /// <summary>A position, as likely as the weight of its item; 0 when there is nothing to choose from.</summary>
    public static int RandomWeightedIndex<T>(
        IReadOnlyList<T>? items, Func<T, float>? weightGetter, IRandom? customRng = null)
    {
        if (items is not { Count: > 0 } || weightGetter is null)
            return 0;

        float total = 0;
        for (int i = 0; i < items.Count; i++)
            total += weightGetter(items[i]);

        float drawn = customRng.GlobalRNGIfNull().NextFloat(0, total);
        float sum = 0;
        for (int i = 0; i < items.Count; i++)
        {
            sum += weightGetter(items[i]);
            if (drawn < sum)
                return i;
        }

        return items.Count - 1;
    }

    /// <inheritdoc cref="RandomWeightedIndex{T}(IReadOnlyList{T}, Func{T, float}, IRandom)"/>
    public static int RandomWeightedIndex<T>(IReadOnlyList<T>? items, IRandom? customRng = null)
        where T : IWeightedItem =>
        RandomWeightedIndex(items, static item => item.Weight, customRng);

    /// <summary>An item, as likely as its weight; the default value when there is none.</summary>
    public static T? RandomWeightedItem<T>(
        IReadOnlyList<T>? items, Func<T, float>? weightGetter, IRandom? customRng = null) =>
        items is { Count: > 0 } ? items[RandomWeightedIndex(items, weightGetter, customRng)] : default;

    /// <inheritdoc cref="RandomWeightedItem{T}(IReadOnlyList{T}, Func{T, float}, IRandom)"/>
    public static T? RandomWeightedItem<T>(IReadOnlyList<T>? items, IRandom? customRng = null)
        where T : IWeightedItem =>
        RandomWeightedItem(items, static item => item.Weight, customRng);

    /// <summary>A position, as likely as its weight; -1 when there are no weights.</summary>
    public static int RandomWeighted(float[]? weights, IRandom? customRng = null)
    {
        if (weights is null)
            return -1;

        float drawn = SumWeightArray(weights) * customRng.GlobalRNGIfNull().NextFloat();
        float sum = 0;
        for (int i = 0; i < weights.Length; i++)
        {
            sum += weights[i];
            if (drawn < sum)
                return i;
        }

        return weights.Length - 1;
    }

    public static float SumWeightArray(ReadOnlySpan<float> weights)
    {
        float sum = 0;
        foreach (float weight in weights)
            sum += weight;

        return sum;
    }
}
