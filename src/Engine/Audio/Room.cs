namespace Engine.Audio;

/// <summary>The echo of a small room: delays that feed themselves, blurred by two more, a little different on each side.</summary>
internal static class Room
{
    /// <summary>Seconds until the echo is no longer heard.</summary>
    public const double TAIL = .7;

    private const float FEEDBACK = .72f;
    private const float BLUR = .5f;
    private const int SIDE_OFFSET = 23;

    private static readonly int[] Echoes = [1557, 1617, 1491, 1422, 1277, 1356];
    private static readonly int[] Blurs = [556, 225];

    public static void Fill(float[][] mix, float amount, bool wraps)
    {
        for (int side = 0; side < mix.Length; side++)
        {
            float[] wet = new float[mix[side].Length];
            foreach (int delay in Echoes)
                Echo(mix[side], wet, delay + side * SIDE_OFFSET, wraps);

            foreach (int delay in Blurs)
                Blur(wet, delay + side * SIDE_OFFSET);

            for (int i = 0; i < wet.Length; i++)
                mix[side][i] += wet[i] * amount / Echoes.Length;
        }
    }

    private static void Echo(float[] dry, float[] wet, int delay, bool wraps)
    {
        float[] line = new float[delay];
        float soft = 0;

        // The first round of a loop only brings the room to the state in which the sound finds it.
        for (int round = wraps ? 0 : 1; round < 2; round++)
        {
            for (int i = 0; i < dry.Length; i++)
            {
                int at = i % delay;
                float heard = line[at];
                soft += (heard - soft) * .6f;
                line[at] = dry[i] + soft * FEEDBACK;
                if (round == 1)
                    wet[i] += heard;
            }
        }
    }

    private static void Blur(float[] wet, int delay)
    {
        float[] line = new float[delay];
        for (int i = 0; i < wet.Length; i++)
        {
            int at = i % delay;
            float old = line[at];
            line[at] = wet[i] + old * BLUR;
            wet[i] = old - line[at] * BLUR;
        }
    }
}
