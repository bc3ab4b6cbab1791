using System.Diagnostics.CodeAnalysis;
using Engine.Drawing;
using Entities.Offers.Decorators;
using Tesk.Core.GlobalManager;
using Tesk.Localization;
using Tesk.Purchasing;
using Tesk.Rewards;
using Tesk.Rewards.Generators;
using Tesk.UniversalOffers;

namespace Entities.Offers;

/// <summary>An offer as built by its provider.</summary>
/// <param name="pricingData">Null for a placeholder.</param>
/// <param name="availability">Null if the offer can always be bought.</param>
public sealed class OfferDefinition(
    string offerID,
    PricingData? pricingData,
    ARewardGenerator? rewardGenerator,
    IClaimMetaData? claimMetaData,
    OfferVisualBundle? visualBundle,
    OfferDynamicData? dynamicData,
    Func<bool>? availability = null)
    : ABaseOfferDefinition(offerID, pricingData, availability), IOfferDefinition
{
    public ARewardGenerator? RewardGenerator => rewardGenerator;

    public IClaimMetaData? ClaimMetaData => claimMetaData;

    public OfferVisualBundle? VisualBundle => visualBundle;

    public OfferDynamicData? DynamicData => dynamicData;

    public AdSkipOverride AdSkipOverride { get; set; }

    public LocalizedTextField NameLocalized => visualBundle?._NameLocalized ?? LocalizedTextField.EMPTY;

    public LocalizedTextField DescriptionLocalized => visualBundle?._DescriptionLocalized ?? LocalizedTextField.EMPTY;

    public Sprite? Icon => visualBundle?._Icon;

    public ProductID AdditionalProductID => visualBundle?._AdditionalProductID ?? default;

    public string? DurationTimerID => dynamicData?.DurationTimerID;

    public IReadOnlyList<OfferDecoratorConfig> Decorators => visualBundle?._Decorators ?? [];

    public IReadOnlyList<LocalizationParamPreset> LocalizationParameters => visualBundle?._LocalizationParameters ?? [];

    public Func<bool>? AvailabilityFunc => BaseAvailabilityFunc;

    /// <param name="context">Null for the player's progress, on which some rewards depend.</param>
    public bool TryGenerateReward([NotNullWhen(true)] out IRewardInstance? reward, bool simplify = false, IRewardGeneratorContext? context = null)
    {
        reward = null;
        context ??= AGame.Service<IRewardGeneratorContextProvider>()?.GetContext();
        return rewardGenerator?.TryGenerateReward(out reward, simplify, context) ?? false;
    }

    /// <inheritdoc cref="TryGenerateReward"/>
    public IRewardInstance GenerateReward(bool simplify = false, IRewardGeneratorContext? context = null) =>
        TryGenerateReward(out var reward, simplify, context) ? reward : new EmptyRewardInstance();
}
