using Tesk.Core;

namespace Entities.Profile;

/// <summary>The player's name.</summary>
public interface IProfileManager : IService
{
    Task<bool> TryChangeName(string newName);

    string GetName();
}
