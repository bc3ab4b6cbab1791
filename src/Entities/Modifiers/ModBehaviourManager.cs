using Engine.Objects;
using Tesk.Core.GlobalManager;
using Tesk.Modifiers;
using Tesk.Saving.DefinitionTranslation;

namespace Entities.Modifiers;

/// <summary>Keeps one active behaviour per definition for as long as anything requests it.</summary>
public sealed class ModBehaviourManager : AServiceManager<ModBehaviourManager>, IDependencyOwner
{
    private readonly List<InstanceContainer> _containers = [];
    private ModifierManager? _modifierManager;

    public IEnumerable<Type> GetDependencies() => [typeof(ModifierManager)];

    /// <returns>Whether this requester is new.</returns>
    public bool Add(IModBehaviourInstance? instance, object requester)
    {
        if (instance is null)
            return false;

        var container = Find(instance.Definition);
        if (container is null)
        {
            _containers.Add(container = new InstanceContainer(instance));
            _modifierManager?.AddReceiver(instance);
            instance.Initialize();
        }
        else if (container.Instance.GetType() != instance.GetType())
        {
            Debug.LogWarning(
                $"[{nameof(ModBehaviourManager)}] '{instance.Definition?.UniqueID}' already has a behaviour. {instance.GetType().Name} is ignored.");
        }

        return container.AddRequester(requester);
    }

    public bool Remove(IModBehaviourInstance instance, object requester) => Remove(instance.Definition, requester);

    public bool Remove(IModBehaviourDefinition? definition, object requester)
    {
        if (Find(definition) is not { } container || !container.RemoveRequester(requester))
            return false;

        if (!container.HasAnyRequester)
        {
            End(container);
            _containers.Remove(container);
        }

        return true;
    }

    public void RemoveAll()
    {
        foreach (var container in _containers)
            End(container);

        _containers.Clear();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _modifierManager = AGame.Require<ModifierManager>();
    }

    private InstanceContainer? Find(IModBehaviourDefinition? definition) =>
        _containers.Find(container => ReferenceEquals(container.Instance.Definition, definition));

    /// <summary>A behaviour that throws when it ends is still removed, and the others still end.</summary>
    private void End(InstanceContainer container)
    {
        SafeCall.Invoke(container.Instance.Terminate);
        _modifierManager.OrNull()?.RemoveReceiver(container.Instance);
    }

    private sealed class InstanceContainer(IModBehaviourInstance instance)
    {
        private readonly List<object> _requesters = [];

        public IModBehaviourInstance Instance => instance;

        public bool HasAnyRequester => _requesters.Count > 0;

        public bool AddRequester(object requester)
        {
            if (_requesters.Contains(requester))
                return false;

            _requesters.Add(requester);
            return true;
        }

        public bool RemoveRequester(object requester) => _requesters.Remove(requester);
    }
}

/// <summary>A standalone behaviour.</summary>
public sealed class ModBehaviourDefinition : SavedDefinition, IModBehaviourDefinition
{
    public IModBehaviourTemplate _Template = null!;

    public IModBehaviourInstance GenerateBehaviourInstance() => _Template.GenerateInstance(this);
}

public sealed class ModBehaviourDefinitionTranslator : ADefinitionsTranslator<ModBehaviourDefinition, ModBehaviourDefinitionTranslator>;
