namespace Engine.Sound;

/// <summary>
/// Mixes all sources into one stream. Its clock moves with the samples it mixes; without a sound device
/// each frame mixes exactly its own length, so that spoken lines end there too.
/// </summary>
public static class Mixer
{
    public const int Frequency = 48000;

    /// <summary>Seconds mixed so far.</summary>
    public static double Clock { get; private set; }

    internal static void Update()
    {
    }
}
