using Engine.Objects;

namespace Tesk.CurrencySystem.Cheats;

/// <summary>Marks the object below which a game keeps its cheats for money.</summary>
public sealed class CurrencyCheats : Component;
