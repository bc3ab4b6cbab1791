using Tesk.Core;

namespace Tesk.UserIdentification;

/// <summary>Tells this player from others by a text that never changes.</summary>
public interface IVaroUserIDProvider : IService
{
    string GetVaroUserID();
}
