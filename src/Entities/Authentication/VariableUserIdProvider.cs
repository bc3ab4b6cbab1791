using Tesk.Core.GlobalManager;
using Tesk.DataStructures.Variables;
using Tesk.UserIdentification;

namespace Entities.Authentication;

/// <summary>Gives the player the id that a variable holds, such as that of his account.</summary>
public sealed class VariableUserIdProvider : AService<IVaroUserIDProvider>, IVaroUserIDProvider
{
    public AVariable<string>? _UserIdVariable;

    public string GetVaroUserID()
    {
        if (_UserIdVariable is not null)
            return _UserIdVariable.GetValue();

        Debug.LogError("User id variable missing");
        return "";
    }
}
