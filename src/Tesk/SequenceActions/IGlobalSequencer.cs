using Tesk.Core;

namespace Tesk.SequenceActions;

/// <summary>The sequencer that all of the game shares: what waits in it comes one after another.</summary>
public interface IGlobalSequencer : ISequencer, IService;
