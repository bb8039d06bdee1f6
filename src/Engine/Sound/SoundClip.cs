using Engine.Objects;

namespace Engine.Sound;

/// <summary>Recorded sound. Long ones are read from their file while they play.</summary>
public sealed class SoundClip : EngineObject
{
    public string Name { get; set; } = "";

    /// <summary>In seconds; known as soon as the clip is there.</summary>
    public float Length { get; init; }

    /// <summary>Of one channel.</summary>
    public int Samples { get; init; }

    public int Channels { get; init; } = 1;
    public int Frequency { get; init; } = 44100;
}
