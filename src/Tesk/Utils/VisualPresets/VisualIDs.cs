using Tesk.Saving.DefinitionTranslation;

namespace Tesk.Utils.VisualPresets;

/// <summary>Names one role in a view, such as a frame's colour. Looks give it a value, views a target.</summary>
public abstract class ABaseVisualID : SavedDefinition;

public sealed class ColorVisualID : ABaseVisualID;

public sealed class GradientVisualID : ABaseVisualID;

/// <summary>A text, plain or localized.</summary>
public sealed class StringVisualID : ABaseVisualID;

public sealed class SpriteVisualID : ABaseVisualID;

public sealed class MaterialVisualID : ABaseVisualID;

public sealed class TemplateVisualID : ABaseVisualID;

public sealed class SpriteNameVisualID : ABaseVisualID;

public sealed class SpriteSheetVisualID : ABaseVisualID;

public sealed class VisualIDTranslator : ADefinitionsTranslator<ABaseVisualID, ColorVisualID, VisualIDTranslator>;
