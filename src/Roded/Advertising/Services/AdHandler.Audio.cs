using Roded.Advertising.Configurations;
using Roded.Audio;
using Roded.Audio.Voiceovers;

namespace Roded.Advertising.Services;

/// <summary>Music and speech pause for an advertisement, and go on after it in any case.</summary>
public abstract partial class AdHandler
{
    private bool _mMusicPausedByAd, _mUIMusicPausedByAd;
    private bool _mSfxPausedByAd, _mVoSfxPausedByAd;
    private bool _mVoPausedByAd;

    /// <summary>A picture leaves the music on; speech always waits.</summary>
    protected void PauseAudio()
    {
        if (AudioManager.Existing is { } audio && m_AdType != AdConfig.AdType.Interstitial)
        {
            if (!audio.IsMusicMuted)
            {
                PauseMusic(audio);
            }
            if (!audio.IsSFXMuted)
            {
                PauseEffects(audio);
            }
        }
        if (VoiceoverManager.Existing is { IsPaused: false } voices)
        {
            voices.Pause();
            _mVoPausedByAd = true;
        }
    }

    /// <summary>Lets only the sounds go on that this has paused.</summary>
    protected void UnPauseAudio()
    {
        if (AudioManager.Existing is { } audio)
        {
            if (_mMusicPausedByAd)
            {
                audio.PlayMusic();
            }
            if (_mUIMusicPausedByAd)
            {
                audio.PlayUIMusic();
            }
            if (_mVoSfxPausedByAd)
            {
                audio.ResumeVOSFX();
            }
            if (_mSfxPausedByAd)
            {
                audio.ResumeAllLoopingSFX();
            }
        }
        if (_mVoPausedByAd)
        {
            VoiceoverManager.Existing?.Resume();
        }
        _mMusicPausedByAd = _mUIMusicPausedByAd = _mSfxPausedByAd = _mVoSfxPausedByAd = _mVoPausedByAd = false;
    }

    private void PauseMusic(AudioManager audio)
    {
        if (audio.UIMusicAudioSource.IsPlaying)
        {
            audio.PauseUIMusic();
            _mUIMusicPausedByAd = true;
        }
        if (!audio.MusicPaused)
        {
            audio.PauseMusic();
            _mMusicPausedByAd = true;
        }
    }

    private void PauseEffects(AudioManager audio)
    {
        if (!audio.IsVOSFXPaused)
        {
            audio.PauseVOSFX();
            _mVoSfxPausedByAd = true;
        }
        if (!audio.IsPausedLoopingSFX)
        {
            audio.PauseAllLoopingSFX();
            _mSfxPausedByAd = true;
        }
    }
}
