namespace Engine.Audio;

/// <summary>Keeps the part of a sound below or above a frequency.</summary>
internal struct Filter(float edge)
{
    private readonly float _damping = 2 - 1.9f * Math.Clamp(edge, 0, 1);
    private float _first;
    private float _second;
    private float _tuning;

    /// <param name="hertz">The frequency at the start and at the end of the note.</param>
    public void Tune(Pair hertz, float share)
    {
        if (hertz.First <= 0)
            return;

        float frequency = hertz.First * MathF.Pow(MathF.Max(1, hertz.Second) / hertz.First, share);
        _tuning = MathF.Tan(MathF.PI * MathF.Min(frequency / Synthesizer.RATE, .49f));
    }

    public float Below(float sample)
    {
        Pass(sample, out float below, out _);
        return below;
    }

    public float Above(float sample)
    {
        Pass(sample, out _, out float above);
        return above;
    }

    private void Pass(float sample, out float below, out float above)
    {
        above = (sample - (_damping + _tuning) * _first - _second) / (1 + _tuning * (_damping + _tuning));
        float middle = _tuning * above + _first;
        below = _tuning * middle + _second;
        _first = _tuning * above + middle;
        _second = _tuning * middle + below;
    }
}
