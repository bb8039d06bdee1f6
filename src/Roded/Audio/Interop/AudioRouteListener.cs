using System;
using Engine.Objects;
using Roded.Patterns.Singleton;

namespace Roded.Audio.Interop;

/// <summary>Knows where the sound comes out, as far as the system tells.</summary>
public sealed class AudioRouteListener : SingletonComponent<AudioRouteListener>
{
    public const string AirplayRoute = "Airplay";
    public const string HeadphonesRoute = "Headphones";
    public const string SpeakerRoute = "Speaker";

    [NotAuthored]
    public Action<string> OnAudioRouteChanged;

    public string CurrentAudioRoute { get; private set; } = "Unknown";

    /// <summary>Called by the system.</summary>
    public void AudioRouteChangedCallback(string newAudioRoute)
    {
        if (newAudioRoute != CurrentAudioRoute)
        {
            CurrentAudioRoute = newAudioRoute;
            OnAudioRouteChanged?.Invoke(newAudioRoute);
        }
    }
}
