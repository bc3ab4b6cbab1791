using Engine.Signals;
using Tesk.Core;

namespace Entities.Profile;

/// <summary>The player's own level, which opens towers and parts of the game.</summary>
public interface ILevelableProfileManager : IService
{
    int Level { get; }

    Signal<int> OnLevelChanged { get; }
}
