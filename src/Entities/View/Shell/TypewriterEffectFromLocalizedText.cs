using Engine.Frames;
using Engine.Text;
using Tesk.View;

namespace Entities.View.Shell;

/// <summary>Writes a text letter by letter, as fast in a pause as in a battle at double speed.</summary>
public sealed class TypewriterEffectFromLocalizedText : AViewBehaviour
{
    public Label? _Text;

    /// <summary>Seconds for each letter.</summary>
    public float _Delay = .05f;

    private CancellationTokenSource? _cts;

    /// <summary>Begins anew when it is still writing.</summary>
    public void PlayTypewriterEffect()
    {
        if (_Text is null)
        {
            Debug.LogError($"Text component is not assigned for {nameof(TypewriterEffectFromLocalizedText)}.");
            return;
        }

        _cts?.Cancel();
        _cts?.Dispose();
        _cts = CancellationTokenSource.CreateLinkedTokenSource(LifeToken);
        Write(_Text, _cts.Token).Forget(nameof(TypewriterEffectFromLocalizedText));
    }

    private async Task Write(Label text, CancellationToken token)
    {
        text.VisibleLetters = 0;
        for (int i = 0; i < text.Text.Length; i++)
        {
            text.VisibleLetters = i + 1;
            await Wait.Seconds(_Delay, unscaled: true, token);
        }

        // The next text may be longer.
        text.VisibleLetters = int.MaxValue;
    }
}
