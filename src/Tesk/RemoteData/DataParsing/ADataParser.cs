using Newtonsoft.Json;
using Tesk.Core.Data;
using Tesk.Data;

namespace Tesk.RemoteData.DataParsing;

/// <summary>Knows what the values of certain keys mean to the game.</summary>
public abstract class ADataParser : EnhancedDataAsset, IUniqueDefinition
{
    public string _UniqueID = "";

    public string UniqueID => _UniqueID.Length > 0 ? _UniqueID : name;

    /// <summary>Lower ones come first.</summary>
    public virtual int Priority => 0;

    public abstract IEnumerable<string> GetAllSupportedKeys();

    /// <summary>Writes the present values into the bundle, in the form in which they are read.</summary>
    /// <param name="selectedKeys">Null for all.</param>
    public abstract void Export(JsonSerializer serializer, IRemoteDataBundle bundle, ICollection<string>? selectedKeys);

    /// <summary>Makes what a bundle names and the game lacks; every parser does, before the first one fills anything.</summary>
    public virtual void ImportPreprocessPass(JsonSerializer serializer, IRemoteDataBundle bundle)
    {
    }

    public virtual void ImportPopulatePass(JsonSerializer serializer, IRemoteDataBundle bundle)
    {
    }
}

/// <summary>The list of all parsers, and the import that runs them.</summary>
public sealed class DataParserDefinitionsProvider : ADefinitionsProvider<ADataParser, DataParserDefinitionsProvider>
{
    public static IReadOnlyList<ADataParser> GetParsers() => [.. Instance.GetDefinitions().OrderBy(static parser => parser.Priority)];

    public static IEnumerable<string> GetAllKeys() => GetParsers().SelectMany(static parser => parser.GetAllSupportedKeys()).Distinct();

    public static void ImportDataBundle(JsonSerializer? serializer, IRemoteDataBundle? bundle)
    {
        if (bundle is not { DataEntries.Count: > 0 })
            return;

        serializer ??= RemoteDataUtils.CreateTempJsonSerializer();
        var parsers = GetParsers();
        foreach (var parser in parsers)
            parser.ImportPreprocessPass(serializer, bundle);

        foreach (var parser in parsers)
            parser.ImportPopulatePass(serializer, bundle);
    }

    /// <summary>Fills a bundle with the present values, as a start for writing one.</summary>
    public static void PopulateDataBundle(JsonSerializer? serializer, IRemoteDataBundle bundle, ICollection<string>? selectedKeys = null)
    {
        serializer ??= RemoteDataUtils.CreateTempJsonSerializer();
        foreach (var parser in GetParsers())
            parser.Export(serializer, bundle, selectedKeys);
    }
}
