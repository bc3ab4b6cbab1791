using Engine.Assets;
using Tesk.Saving;

namespace Tesk.Tests.Saving;

/// <summary>Makes saved variables as data files would, all in one container.</summary>
public static class SavedVariables
{
    public const string FILE = "progress";

    public static T Make<T>(string saveID) where T : DataAsset
    {
        if (!Assets.Exists(FILE))
            Assets.Add(FILE, new DataContainerDefinition { _UniqueFilePath = FILE });

        return AssetJson.Read<T>($$"""{"_SaveID":"{{saveID}}","_DataContainerDefinition":"@{{FILE}}"}""")!;
    }
}
