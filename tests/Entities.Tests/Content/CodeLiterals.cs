using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using Engine.Assets;

namespace Entities.Tests.Content;

/// <summary>All texts that stand in the program's own code, as the compiler left them.</summary>
internal static class CodeLiterals
{
    public static IEnumerable<string> Read() =>
        TypeTable.OwnAssemblies.Where(assembly => !assembly.GetName().Name!.EndsWith("Tests")).SelectMany(assembly => Read(assembly.Location)).Distinct();

    private static List<string> Read(string path)
    {
        using var stream = File.OpenRead(path);
        using var file = new PEReader(stream);
        var metadata = file.GetMetadataReader();
        var literals = new List<string>();
        for (var at = MetadataTokens.UserStringHandle(1); !at.IsNil; at = metadata.GetNextHandle(at))
            literals.Add(metadata.GetUserString(at));

        return literals;
    }
}
