using Entities.Level.Attributes;

namespace Entities.Level.Attachments;

public sealed class HealAttachmentConfig : AttachmentConfig
{
    public float Heal { get; set; } = 10;

    public override void ApplyAttribute<T>(AttributeDefinition attributeDefinition, T value)
    {
        base.ApplyAttribute(attributeDefinition, value);
        if (attributeDefinition == AttributeDefinition.HealthGain && value is float heal)
            Heal = heal;
    }
}

public sealed class ShieldAttachmentConfig : AttachmentConfig
{
    public float ShieldGain { get; set; } = 10;

    public override void ApplyAttribute<T>(AttributeDefinition attributeDefinition, T value)
    {
        base.ApplyAttribute(attributeDefinition, value);
        if (attributeDefinition == AttributeDefinition.ShieldGain && value is float gain)
            ShieldGain = gain;
    }
}

public sealed class CoinAttachmentConfig : AttachmentConfig
{
    public int CoinGain { get; set; } = 10;

    public override void ApplyAttribute<T>(AttributeDefinition attributeDefinition, T value)
    {
        base.ApplyAttribute(attributeDefinition, value);
        if (attributeDefinition == AttributeDefinition.CoinGain && value is int gain)
            CoinGain = gain;
    }
}

public sealed class BoostAbilityRefillAttachmentConfig : AttachmentConfig
{
    /// <summary>Seconds of boost.</summary>
    public float TimeRefill { get; set; } = 5;

    public override void ApplyAttribute<T>(AttributeDefinition attributeDefinition, T value)
    {
        base.ApplyAttribute(attributeDefinition, value);
        if (attributeDefinition == AttributeDefinition.BurstGain && value is float seconds)
            TimeRefill = seconds;
    }
}
