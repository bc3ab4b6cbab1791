using Engine.Animation;
using Tesk.Utils.Animation;
using Testing;

namespace Tesk.Tests.Utils.Animation;

public sealed class RandomAnimationTests
{
    [Fact]
    public void Each_start_plays_a_random_variant()
    {
        using var game = new HeadlessGame();
        var animator = game.Add(new Animator());
        animator.AddState("idle", new AnimationClip("idle", 1));
        for (int i = 0; i < 3; i++)
        {
            animator.AddState($"idle {i}", new AnimationClip($"idle {i}", 1));
            animator.AddTransition("variant", i, $"idle {i}");
        }

        int ended = 0;
        var random = game.Add(new RandomAnimationBehaviour { _Animator = animator, _State = "idle", _ParameterName = "variant" });
        random.OnStateExitEvent += () => ended++;
        var played = new HashSet<string>();
        for (int i = 1; i <= 20; i++)
        {
            animator.Play("idle");
            played.Add(animator.Current!.Name);
            game.StepSeconds(1.1);
            Assert.Equal((null, i), (animator.Current, ended));
        }

        Assert.Equal(["idle 0", "idle 1", "idle 2"], played.Order());
    }
}
