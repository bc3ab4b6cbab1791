using Tesk.Saving.DefinitionTranslation;

namespace Tesk.Utils.VisualPresets;

/// <summary>Names one role in a view, such as a frame's colour. Looks give it a value, views a target.</summary>
public abstract class ABaseVisualID : SavedDefinition;

/// <summary>A colour, such as that of the sparks when a balance changes.</summary>
public sealed class ColorVisualID : ABaseVisualID;

/// <summary>The colours at the four corners of a text.</summary>
public sealed class GradientVisualID : ABaseVisualID;

/// <summary>A text, plain or localized.</summary>
public sealed class StringVisualID : ABaseVisualID;

/// <summary>A picture, such as the icon of a currency.</summary>
public sealed class SpriteVisualID : ABaseVisualID;

/// <summary>A material for one slot of a renderer.</summary>
public sealed class MaterialVisualID : ABaseVisualID;

/// <summary>A thing that is built in its place, such as the sky of a season.</summary>
public sealed class TemplateVisualID : ABaseVisualID;

/// <summary>The name of a picture instead of the picture itself.</summary>
public sealed class SpriteNameVisualID : ABaseVisualID;

/// <summary>Pictures in an order, such as the coins of one currency.</summary>
public sealed class SpriteSheetVisualID : ABaseVisualID;

/// <summary>Finds the role that a save names; one that is gone comes back as a colour's that counts as invalid.</summary>
public sealed class VisualIDTranslator : ADefinitionsTranslator<ABaseVisualID, ColorVisualID, VisualIDTranslator>;
