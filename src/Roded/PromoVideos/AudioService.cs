/*
 * Pauses sound effects and voiceovers on request, later resumes only what it paused itself, and
 * passes voiceover starts on as VOStarted. Two flags, set by PauseAll and cleared by ResumeAll,
 * remember what that was. Initialize subscribes to a static event, which keeps this object
 * reachable until Dispose unsubscribes.
 */
using System;
using Engine.Objects;
using Roded.Audio;
using Roded.Audio.Voiceovers;

namespace Roded.PromoVideos;

/// <inheritdoc cref="IAudioService"/>
public sealed class AudioService : IAudioService, IDisposable
{
    private bool _mSfxPausedByAd;
    private bool _mVoPausedByAd;

    public event Action VOStarted;

    public void Initialize()
    {
        // Removing first leaves a single subscription when Initialize runs again; removing an
        // absent handler does nothing.
        VoiceoverManager.VoiceoverStarted -= OnVoiceoverStarted;
        VoiceoverManager.VoiceoverStarted += OnVoiceoverStarted;
    }

    public void PauseAll()
    {
        if (AudioManager.Instance is { IsSFXMuted: false } audio)
        {
            audio.PauseVOSFX();
            audio.PauseAllLoopingSFX();
            audio.PauseSFX();
            _mSfxPausedByAd = true;
        }
        if (VoiceoverManager.Existing is { IsPaused: false } speech)
        {
            speech.Pause();
            _mVoPausedByAd = true;
        }
    }

    public void ResumeAll()
    {
        if (AudioManager.Existing is not { } audio)
        {
            return;
        }
        if (_mSfxPausedByAd)
        {
            audio.ResumeVOSFX();
            audio.ResumeAllLoopingSFX();
            audio.ResumeSFX();
            _mSfxPausedByAd = false;
        }
        if (_mVoPausedByAd)
        {
            VoiceoverManager.Existing?.Resume();
            _mVoPausedByAd = false;
        }
    }

    public void Dispose() => VoiceoverManager.VoiceoverStarted -= OnVoiceoverStarted;

    private void OnVoiceoverStarted(ManagedVoiceover voiceover) => Guard.Raise(VOStarted);
}
