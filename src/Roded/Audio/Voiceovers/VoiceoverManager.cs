using System;
using Engine.Sound;
using Roded.Audio.Voiceovers.Assets;
using Roded.Patterns.Singleton;

namespace Roded.Audio.Voiceovers;

/// <summary>
/// Speaks the lines, one at a time. Each new one starts, waits, breaks in or is left out, as its resource says and as what
/// is being said allows. Every line that was asked for ends, heard or not.
/// </summary>
public sealed class VoiceoverManager : SingletonComponent<VoiceoverManager>
{
    /// <summary>Also of lines that are left out.</summary>
    public static event Action<ManagedVoiceover> VoiceoverStarted { add { } remove { } }

    /// <inheritdoc cref="VoiceoverStarted"/>
    public static event Action<ManagedVoiceover> VoiceoverEnded { add { } remove { } }

    public static event Action<ManagedVoiceover> VoiceoverIgnored { add { } remove { } }

    /// <summary>Nothing waits any more for the line before it to end.</summary>
    public event Action OnQueueEmpty { add { } remove { } }

    /// <summary>Switched off, nothing is heard and every line ends a frame after its start.</summary>
    public bool IsEnabled { get; set; } = true;

    public bool IsPaused => false;

    public bool IsPlaying => false;

    /// <param name="audioSource">Null is the narrator.</param>
    /// <param name="localeOverride">The language, when it isn't the player's.</param>
    public void Play(
        VoiceoverResource resource,
        Action<VoiceoverResource> onStart = null,
        Action<VoiceoverResource> onEnd = null,
        Action<VoiceoverResource> onPause = null,
        Action<VoiceoverResource> onResume = null,
        Action<VoiceoverResource> onInterrupt = null,
        Action<VoiceoverResource> onIgnore = null,
        SoundSource audioSource = null,
        string localeOverride = null)
    {
        onStart?.Invoke(resource);
        onEnd?.Invoke(resource);
    }

    public void Pause()
    {
    }

    public void Resume()
    {
    }

    /// <summary>Stops all, also what waits.</summary>
    public void Stop()
    {
    }

    public void StopCurrent()
    {
    }

    /// <summary>Stops a line without a word to anybody.</summary>
    public void Stop(VoiceoverResource resource)
    {
    }

    /// <summary>Forgets a line that waits.</summary>
    public void Cancel(VoiceoverResource resource)
    {
    }

    public void CancelDelayed(VoiceoverResource resource)
    {
    }

    public void CancelQueued(VoiceoverResource resource)
    {
    }

    public void ClearDelayed()
    {
    }

    public void ClearQueued()
    {
    }

    public void ClearCached()
    {
    }

    public void ClearSpecificVOFromCache(VoiceoverResource resource)
    {
    }

    /// <summary>Listens in on a line that plays or waits. Without one, it counts as over.</summary>
    public void AddCallback(
        string clipName,
        Action<VoiceoverResource> onStart = null,
        Action<VoiceoverResource> onEnd = null,
        Action<VoiceoverResource> onPause = null,
        Action<VoiceoverResource> onResume = null,
        Action<VoiceoverResource> onInterrupt = null)
    {
    }

    public void RemoveCallback(
        string clipName,
        Action<VoiceoverResource> onStart = null,
        Action<VoiceoverResource> onEnd = null,
        Action<VoiceoverResource> onPause = null,
        Action<VoiceoverResource> onResume = null,
        Action<VoiceoverResource> onInterrupt = null)
    {
    }

    public void ClearCallbacks(VoiceoverResource resource)
    {
    }

    public void UnloadAllVoiceovers(bool unloadUnusedAssets)
    {
    }
}
