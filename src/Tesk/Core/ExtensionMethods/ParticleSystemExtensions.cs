using System.Collections;
using Engine.Drawing;
using Engine.Frames;

namespace Tesk.Core.ExtensionMethods;

/// <summary>Lets particles out little by little, and tells how long they live.</summary>
public static class ParticleSystemExtensions
{
    /// <summary>A routine that lets one particle out at once and the others evenly over the duration.</summary>
    public static IEnumerator EmitParticlesOverTime(this ParticleSystem particles, int count, float duration)
    {
        int emitted = 0;
        for (float progress = 0; emitted < count; progress += duration > 0 ? Time.Delta / duration : 1)
        {
            int due = (int)MathF.Round(1 + Math.Min(progress, 1) * (count - 1));
            particles.Emit(due - emitted);
            emitted = due;
            yield return null;
        }
    }

    /// <summary>How long the last particle lives, systems below included.</summary>
    public static float GetDuration(this ParticleSystem particles) =>
        particles.Object.FindAllBelow<ParticleSystem>().Select(system => system.Lifetime.To).DefaultIfEmpty().Max();
}
