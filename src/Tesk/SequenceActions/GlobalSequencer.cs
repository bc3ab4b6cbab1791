namespace Tesk.SequenceActions;

/// <summary>The sequencer that all of the game shares.</summary>
public sealed class GlobalSequencer : Sequencer, IGlobalSequencer;
