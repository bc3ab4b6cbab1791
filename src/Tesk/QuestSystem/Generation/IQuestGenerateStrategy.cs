using Newtonsoft.Json;
using Tesk.QuestSystem.Categories;
using Tesk.Serialization;

namespace Tesk.QuestSystem.Generation;

/// <summary>How a category chooses new quests from its pool.</summary>
public interface IQuestGenerateStrategy
{
    List<AQuestInstance> GenerateQuests(IReadOnlyList<AQuestDefinition> definitions, IQuestGenerateStrategyContext? context);

    bool SupportsContext(IQuestGenerateStrategyContext? context);
}

/// <summary>What a strategy should know of its category.</summary>
public interface IQuestGenerateStrategyContext
{
    void Initialize(AQuestCategoryDefinition category);
}

/// <summary>Says how many new quests are wanted, whatever number the strategy has of its own.</summary>
public interface IQuestAmountGenerateStrategyContext : IQuestGenerateStrategyContext
{
    int Amount { get; }
}

/// <summary>Asks for a fixed number of quests.</summary>
[JsonObject(MemberSerialization.OptIn)]
[JsonTypeName("qCtx_amt")]
public class QuestAmountGenerateStrategyContext : IQuestAmountGenerateStrategyContext
{
    [JsonProperty]
    public int _Amount;

    public QuestAmountGenerateStrategyContext()
    {
    }

    public QuestAmountGenerateStrategyContext(int amount) => _Amount = amount;

    public int Amount => _Amount;

    public virtual void Initialize(AQuestCategoryDefinition category)
    {
    }
}

/// <summary>Also knows the quests that the player has and had.</summary>
[JsonTypeName("qCtx_unique")]
public class UniqueQuestAmountGenerateStrategyContext : QuestAmountGenerateStrategyContext
{
    private List<AQuestInstance> _activeQuests = [];

    public UniqueQuestAmountGenerateStrategyContext()
    {
    }

    public UniqueQuestAmountGenerateStrategyContext(int amount) : base(amount)
    {
    }

    public IReadOnlyList<AQuestInstance> ActiveQuests => _activeQuests;

    public IReadOnlyList<AQuestInstance>? ArchivedQuests { get; private set; }

    public override void Initialize(AQuestCategoryDefinition category)
    {
        _activeQuests = [.. category.GetCurrentQuests()];
        ArchivedQuests = [.. category.GetArchivedQuests()];
    }
}
