using Tesk.Core.GlobalManager;

namespace Tesk.SequenceActions;

/// <summary>Lets a routine wait for the sequencer that all of the game shares, or for one track of it.</summary>
public sealed class WaitForGlobalSequenceEnd(string? track = null) : WaitForSequenceEnd(AGame.Service<IGlobalSequencer>(), track);
