using Engine.Objects;

namespace Tesk.Rewards.Display;

/// <summary>A display that hands the parts of its reward to others.</summary>
public interface IRewardInstanceDisplayContainer
{
    /// <summary>False when the parts stand where the whole would: then no object is made for it.</summary>
    bool ShouldCreateInstance { get; }

    void DisplayInstance(
        IRewardInstance reward, SceneObject parent, IReadOnlyList<RewardInstanceDisplayPreset> presets,
        Action<IRewardInstance, ABaseRewardInstanceDisplay>? displayAssigned);
}

/// <summary>Shows a reward of several parts, each by the display that can.</summary>
public class MultiRewardInstanceDisplay : ABaseRewardInstanceDisplay, IRewardInstanceDisplayContainer
{
    /// <summary>Holds the parts; null puts them beside the other rewards.</summary>
    public SceneObject? _CustomParentTransform;

    public virtual bool ShouldCreateInstance => _CustomParentTransform is not null;

    /// <summary>Shows a reward by the first preset that can, or else part by part.</summary>
    /// <returns>False when something of it is not shown.</returns>
    public static bool DisplayRewardInstance(
        IRewardInstance? reward, SceneObject parentContainer, IReadOnlyList<RewardInstanceDisplayPreset> presets,
        Action<IRewardInstance, ABaseRewardInstanceDisplay>? displayAssigned = null)
    {
        if (reward is null or IHiddenRewardInstance)
            return false;

        if (presets.FirstOrDefault(preset => preset.CanDisplay(reward)) is { } preset)
        {
            DisplayRewardInstance(reward, preset, parentContainer, presets, displayAssigned);
            return true;
        }

        if (reward is not MultiRewardInstance several)
        {
            Debug.LogWarning($"[{nameof(MultiRewardInstanceDisplay)}] RewardInstanceDisplay not found in AvailableDisplays for '{reward.GetType().Name}'");
            return false;
        }

        bool isShown = true;
        foreach (var part in several.Rewards)
            isShown &= DisplayRewardInstance(part, parentContainer, presets, displayAssigned);

        return isShown;
    }

    /// <summary>Gives back the displays that stand directly under a parent.</summary>
    public static void ReleaseToPool(SceneObject? parent)
    {
        for (int i = (parent?.Children.Count ?? 0) - 1; i >= 0; i--)
            parent!.Children[i].Find<ABaseRewardInstanceDisplay>()?.ReleaseToPool();
    }

    public override bool CanDisplay(IRewardInstance? reward) => reward is MultiRewardInstance;

    public virtual void DisplayInstance(
        IRewardInstance reward, SceneObject parent, IReadOnlyList<RewardInstanceDisplayPreset> presets,
        Action<IRewardInstance, ABaseRewardInstanceDisplay>? displayAssigned)
    {
        if (reward is not MultiRewardInstance several)
            return;

        foreach (var part in several.Rewards)
            DisplayRewardInstance(part, _CustomParentTransform ?? parent, presets, displayAssigned);
    }

    public override void ReleaseToPool()
    {
        ReleaseToPool(_CustomParentTransform);
        base.ReleaseToPool();
    }

    protected override void DisplayRewardInstance(IRewardInstance reward)
    {
    }

    private static void DisplayRewardInstance(
        IRewardInstance reward, RewardInstanceDisplayPreset preset, SceneObject parentContainer,
        IReadOnlyList<RewardInstanceDisplayPreset> presets, Action<IRewardInstance, ABaseRewardInstanceDisplay>? displayAssigned)
    {
        bool isShared = preset.DisplayInTemplate is IRewardInstanceDisplayContainer { ShouldCreateInstance: false };
        var display = isShared ? preset.DisplayInTemplate! : preset.GetDisplay(parentContainer);
        (display as IRewardInstanceDisplayContainer)?.DisplayInstance(
            reward, parentContainer, preset.GetDisplayPresetsForNestedDisplays(presets), displayAssigned);
        display.SetRewardInstance(reward);
        displayAssigned?.Invoke(reward, display);
    }
}
