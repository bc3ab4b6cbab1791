using Engine.Audio;
using Testing;

namespace Engine.Tests.Audio;

public sealed class MixerTests : IDisposable
{
    private const int TENTH = Mixer.RATE / 10;

    private readonly HeadlessGame _game = new();
    private readonly Mixer _mixer = new();
    private readonly float[] _output = new float[TENTH * 2];

    public MixerTests()
    {
        Sounds.Device = _mixer;
    }

    public void Dispose()
    {
        Sounds.Device = null;
        _game.Dispose();
    }

    [Fact]
    public void A_voice_is_heard_to_its_end_without_clicks()
    {
        var source = AddSource(seconds: .15, loop: false);
        Assert.Equal(0, Hear(0));

        source.Play();
        _game.StepFrames();
        Assert.InRange(Hear(.05), .45f, .5f);
        float largestStep = 0;
        for (int i = 2; i < _output.Length; i += 2)
            largestStep = Math.Max(largestStep, Math.Abs(_output[i] - _output[i - 2]));

        Assert.InRange(largestStep, 0, .01f);
        Assert.Equal(0, Hear(.09));
    }

    [Fact]
    public void Loops_go_on_until_they_are_stopped_and_follow_their_volume()
    {
        var source = AddSource(seconds: .01, loop: true);
        source.Play();
        _game.StepFrames();
        Hear(0);
        Assert.InRange(Hear(.09), .45f, .5f);

        source.Volume = 0;
        _game.StepFrames();
        Assert.Equal(0, Hear(.09));
        source.Volume = 1;
        _game.StepFrames();
        Assert.InRange(Hear(.09), .45f, .5f);
        source.Stop();
        _game.StepFrames(2);
        Assert.Equal(0, Hear(.09));
    }

    [Fact]
    public void Many_loud_voices_are_turned_down_together()
    {
        for (int i = 0; i < 100; i++)
            AddSource(seconds: 1, loop: false).Play();

        _game.StepFrames();
        Assert.InRange(Hear(.05), .7f, .77f);
    }

    private SoundSource AddSource(double seconds, bool loop)
    {
        short[] samples = new short[(int)(Mixer.RATE * seconds)];
        Array.Fill(samples, (short)(short.MaxValue / 2));
        var clip = new SoundClip("even", new SoundData(samples, 1, Mixer.RATE));
        return _game.Add(new SoundSource { Clip = clip, Loop = loop });
    }

    /// <summary>Lets a tenth of a second be played and gives the sample at a time in it.</summary>
    private float Hear(double seconds)
    {
        _mixer.Fill(_output);
        return _output[(int)(seconds * Mixer.RATE) * 2];
    }
}
