using Entities.Level.Flow;
using Tesk.Core.GlobalManager;
using Tesk.Data;
using Testing;

namespace Entities.Tests.Level;

/// <summary>A headless game with the real content and a battlefield.</summary>
public sealed class BattleGame : HeadlessGame
{
    public BattleGame(int seed = 1, params List<WavePreset> waves) : base(seed)
    {
        Run(() => GlobalData.Instance.Load());
        Add(new DefaultGame(), "Game");
        StepFrames();
        Skirmish = new Skirmish(Loop.Scenes.Active, waves);
    }

    public Skirmish Skirmish { get; }
}
