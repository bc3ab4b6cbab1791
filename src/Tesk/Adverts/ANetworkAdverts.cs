using Engine.Signals;
using Tesk.DataStructures.Variables;

namespace Tesk.Adverts;

/// <summary>An outside network whose library is not part of this build: it keeps its settings, shows nothing, and says so once.</summary>
public abstract class ANetworkAdverts : AAdverts
{
    /// <summary>Tells the network who plays.</summary>
    public AVariable<string>? _CustomUserID;

    private bool _isTold;

    public string? CustomUserID => _CustomUserID?.GetValue();

    public bool IsInitialized { get; protected set; }

    public Signal OnInitialized { get; } = new();

    protected abstract string MissingLibrary { get; }

    protected void SayUnavailable()
    {
        if (!_isTold)
            Debug.LogWarning(MissingLibrary, this);

        _isTold = true;
    }
}
