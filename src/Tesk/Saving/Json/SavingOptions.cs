using Engine.Objects;

namespace Tesk.Saving;

/// <summary>How the saves of a scene treat what the game no longer has.</summary>
public sealed class SavingOptions : Component
{
    public bool _IgnoreMissingTypeInBinder = true;
    public bool _WarnAboutMissingMember;

    protected override void OnCreate()
    {
        AJsonDataStorage.IgnoreMissingTypeInBinder = _IgnoreMissingTypeInBinder;
        AJsonDataStorage.WarnAboutMissingMember = _WarnAboutMissingMember;
    }
}

/// <summary>Further names under which saves know a class.</summary>
public sealed class JsonTypeBinderFixer : Component
{
    /// <summary>The class's present name by the further one.</summary>
    public Dictionary<string, string> _NameToTypeBinds = [];

    protected override void OnCreate()
    {
        var binder = AJsonDataStorage.SerializationBinder;
        foreach (var (alias, existingName) in _NameToTypeBinds)
            binder.BindNameToTypeOnly(alias, binder.BindToType(existingName));
    }
}
