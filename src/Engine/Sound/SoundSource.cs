using System;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Sound;

/// <summary>Plays clips, at the place of its object or everywhere. One that has finished reads position 0 and not playing.</summary>
public sealed class SoundSource : SceneComponent
{
    [Authored]
    public SoundClip? Clip { get; set; }

    [Authored]
    public float Volume { get; set; } = 1;

    [Authored]
    public float Pitch { get; set; } = 1;

    [Authored]
    public bool IsLooping { get; set; }

    /// <summary>Silent whatever the volume is.</summary>
    [Authored]
    public bool IsMuted { get; set; }

    /// <summary>0 sounds the same everywhere, 1 comes from the object.</summary>
    [Authored]
    public float SpatialBlend { get; set; }

    [Authored]
    public float MinDistance { get; set; } = 1;

    [Authored]
    public float MaxDistance { get; set; } = 500;

    [Authored]
    public bool PlaysOnEnable { get; set; }

    public bool IsPlaying => false;

    /// <summary>Where in the clip it is, in seconds.</summary>
    public float Time { get; set; }

    public int TimeSamples { get; set; }

    public void Play()
    {
    }

    /// <summary>Starts exactly at a time of <see cref="Mixer.Clock"/>.</summary>
    public void PlayAt(double clock)
    {
    }

    public void EndAt(double clock)
    {
    }

    /// <summary>Beside the source's own clip; follows its volume, pause and stop.</summary>
    public void PlayOnce(SoundClip clip, float volume = 1)
    {
    }

    public void Pause()
    {
    }

    /// <summary>Goes on after a pause; does nothing otherwise.</summary>
    public void Resume()
    {
    }

    public void Stop()
    {
    }

    /// <summary>Called on the mixing thread with each block of samples, interleaved, and the number of channels.</summary>
    public Action<float[], int>? BlockFilter { get; set; }
}

/// <summary>Hears the sounds of the world for the player. Exactly one is switched on.</summary>
public sealed class SoundListener : SceneComponent
{
    /// <summary>Of everything there is to hear.</summary>
    public static float MasterVolume { get; set; } = 1;

    public static bool IsPaused { get; set; }
}
