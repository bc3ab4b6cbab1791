using Engine.Device;
using Tesk.Data;
using Tesk.GameServices.Common;
using Tesk.GameServices.Local;

namespace Tesk.GameServices;

/// <summary>Where accounts and what is saved in them are kept.</summary>
public sealed class GameServicesSettings : AGlobalDataObject<GameServicesSettings>
{
    /// <summary>A device can name a folder of its own. Two that name the same one share the player.</summary>
    public const string FOLDER_KEY = "GameServices.Folder";

    /// <summary>Empty for a place among the player's saves.</summary>
    public string _Folder = "";

    public string Folder => Preferences.GetText(FOLDER_KEY, _Folder);

    public IGameBackend CreateBackend() => new LocalGameBackend(Folder);
}
