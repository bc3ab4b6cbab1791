namespace Engine.Audio;

/// <summary>Renders a score. It may run on any thread, and the same score always gives the same samples.</summary>
public static class Synthesizer
{
    public const int RATE = 44100;

    /// <summary>Pitch, filter and the like are worked out anew after so many samples.</summary>
    private const int BLOCK = 32;

    public static SoundData Render(Score score)
    {
        int channels = score.Layers.Any(layer => layer.Pan != 0) || score.Room > 0 ? 2 : 1;
        int length = (int)Math.Ceiling(score.Length * RATE);
        var mix = new float[channels][];
        for (int channel = 0; channel < channels; channel++)
            mix[channel] = new float[length];

        uint seed = 1;
        foreach (var layer in score.Layers)
        {
            foreach (var (beat, note) in layer.Played())
            {
                foreach (float hertz in note.Hertz)
                {
                    int start = (int)(beat * score.SecondsOfBeat * RATE);
                    Play(layer, hertz, note, (float)(note.Beats * score.SecondsOfBeat), new Place(mix, start, score.Loop), seed++);
                }
            }
        }

        if (score.Room > 0)
            Room.Fill(mix, score.Room, score.Loop);

        return new SoundData(Finish(mix, score.Volume), channels, RATE);
    }

    private static void Play(Layer layer, float hertz, Note note, float seconds, Place place, uint seed)
    {
        var voice = new Oscillator(layer.Wave, seed);
        var twin = new Oscillator(layer.Wave, seed + 7919);
        var ringing = new Oscillator(Wave.Sine, 0);
        var low = new Filter(layer.Edge);
        var high = new Filter(layer.Edge);
        float left = note.Volume * layer.Volume * MathF.Min(1, 1 - layer.Pan);
        float right = note.Volume * layer.Volume * MathF.Min(1, 1 + layer.Pan);
        float detune = MathF.Pow(2, layer.Detune / 24);
        int count = (int)((seconds + layer.Release) * RATE);
        float step = 0;
        for (int i = 0; i < count; i++)
        {
            float time = (float)i / RATE;
            if (i % BLOCK == 0)
            {
                float share = MathF.Min(1, time / seconds);
                float bend = layer.Slide * share + layer.Vibrato.First * MathF.Sin(time * layer.Vibrato.Second * MathF.Tau);
                step = hertz * MathF.Pow(2, bend / 12) / RATE;
                low.Tune(layer.Low, share);
                high.Tune(layer.High, share);
            }

            float height = Envelope(layer, time, seconds);
            float shift = layer.Ring.Second == 0 ? 0 : ringing.Next(step * layer.Ring.First) * layer.Ring.Second * height / MathF.Tau;
            float sample = layer.Detune == 0
                ? voice.Next(step, shift)
                : (voice.Next(step * detune, shift) + twin.Next(step / detune, shift)) / 2;
            if (layer.Low.First > 0)
                sample = low.Below(sample);

            if (layer.High.First > 0)
                sample = high.Above(sample);

            place.Add(i, sample * height * left, sample * height * right);
        }
    }

    private static float Envelope(Layer layer, float time, float seconds)
    {
        float held = Held(layer, MathF.Min(time, seconds));
        if (time <= seconds)
            return held;

        float rest = 1 - (time - seconds) / layer.Release;
        return held * rest * rest;
    }

    private static float Held(Layer layer, float time)
    {
        if (time < layer.Attack)
            return time / layer.Attack;

        float fallen = layer.Decay <= 0 ? 1 : MathF.Min(1, (time - layer.Attack) / layer.Decay);
        return layer.Decay <= 0 ? layer.Sustain : layer.Sustain + (1 - layer.Sustain) * (1 - fallen) * (1 - fallen);
    }

    private static short[] Finish(float[][] mix, float volume)
    {
        float peak = mix.Max(channel => channel.Max(MathF.Abs));
        float gain = peak > 0 ? volume * short.MaxValue / peak : 0;
        var samples = new short[mix.Length * mix[0].Length];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = (short)(mix[i % mix.Length][i / mix.Length] * gain);

        return samples;
    }

    /// <summary>Where a note is written. In a loop, what rings beyond the end is heard at the start.</summary>
    private readonly struct Place(float[][] mix, int start, bool wraps)
    {
        public void Add(int index, float left, float right)
        {
            int length = mix[0].Length;
            int at = start + index;
            if (at >= length)
            {
                if (!wraps)
                    return;

                at %= length;
            }

            mix[0][at] += left;
            if (mix.Length > 1)
                mix[1][at] += right;
        }
    }
}
