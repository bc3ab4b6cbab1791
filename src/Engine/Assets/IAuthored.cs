namespace Engine.Assets;

/// <summary>For records that prepare themselves before they are written or settle after they were read.</summary>
public interface IAuthored
{
    void BeforeWrite()
    {
    }

    void AfterRead()
    {
    }

    /// <summary>Takes what a file writes as one text in place of the fields; false when the record has no such form.</summary>
    bool TryReadShort(string text) => false;

    /// <summary>Reports what is wrong with the values, as <see cref="DataAsset.Check"/> does for whole assets.</summary>
    /// <param name="field">Where the record stands in its asset.</param>
    void Check(DataReport report, string field)
    {
    }
}
