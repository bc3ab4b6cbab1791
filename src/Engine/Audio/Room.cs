namespace Engine.Audio;

/// <summary>The echo of a small room: several delays that feed themselves, a little different on each side.</summary>
internal static class Room
{
    private const float FEEDBACK = .72f;
    private const int SIDE_OFFSET = 23;

    private static readonly int[] Delays = [1557, 1617, 1491, 1422, 1277, 1356];

    public static void Fill(float[][] mix, float amount, bool wraps)
    {
        for (int side = 0; side < mix.Length; side++)
        {
            float[] dry = (float[])mix[side].Clone();
            foreach (int delay in Delays)
                Echo(dry, mix[side], delay + side * SIDE_OFFSET, amount / Delays.Length, wraps);
        }
    }

    private static void Echo(float[] dry, float[] mix, int delay, float volume, bool wraps)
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
                    mix[i] += heard * volume;
            }
        }
    }
}
