using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.Advertising.Helpers;
using Roded.Audio;
using Roded.Audio.Voiceovers;

namespace Roded.Advertising.Services;

/// <summary>
/// Loads or shows one thing: it tries the entries one after the other until one works, tells the end, and goes. A subclass loads and shows, and says
/// how that went. Whoever asked always gets an answer, also when the service never says a word.
/// </summary>
public abstract class AdHandler : SceneComponent
{
    public const string HANDLER_PREFIX = "AdHandler";

    private Action<bool> _callback;
    private bool? _answer;
    private bool _isDisplayed;
    private bool _isSuccess;
    private double _startedAt;
    private Action _resumeAudio;

    public AdConfig.AdEntry AdBeingProcessed { get; private set; } = AdConfig.AdEntry.Empty;

    internal AdService Service { get; set; }

    /// <summary>Seconds since it was asked to show this.</summary>
    protected double AdDuration => Clock.RealTime - _startedAt;

    internal void Load(IReadOnlyList<AdConfig.AdEntry> entries, Action<bool> callback) => Begin(entries, callback, isShowing: false);

    internal void Show(IReadOnlyList<AdConfig.AdEntry> entries, Action<bool> callback) => Begin(entries, callback, isShowing: true);

    /// <summary>Ends with <see cref="CacheSuccess"/> or <see cref="CacheFailed"/>.</summary>
    protected abstract void LoadAd(AdConfig.AdEntry entry);

    /// <summary>Tells <see cref="AdDisplayed"/> once it can be seen, and ends with <see cref="AdShowSuccess"/> or <see cref="AdShowFailed"/>.</summary>
    protected abstract void CallService(AdConfig.AdEntry entry);

    protected void CacheSuccess() => Answer(true, AdvertisementServiceStatus.AdCacheSucess);

    protected void CacheFailed() => Answer(false, AdvertisementServiceStatus.AdCacheFailed);

    protected void AdDisplayed()
    {
        _isDisplayed = true;
        PauseAudio();
        AdvertisementTelemetry.SaveAdCount(AdBeingProcessed.Type);
        AdvertisementTelemetry.Log("ADIMPRESSION", AdBeingProcessed, Service.ServiceName, 0);
        Send(AdvertisementServiceStatus.AdDisplayed);
    }

    protected void AdShowSuccess(AdRewardInfo.RewardResult result)
    {
        TellReward(result);
        AdvertisementTelemetry.Log("CompleteAd", AdBeingProcessed, Service.ServiceName, AdDuration);
        Answer(true, AdvertisementServiceStatus.AdDismissed);
    }

    protected void AdShowFailed(AdRewardInfo.RewardResult result)
    {
        TellReward(result);
        Answer(false, AdvertisementServiceStatus.AdDisplayFailed);
    }

    /// <summary>Music and speech make room, and come back as they were however this ends.</summary>
    protected void PauseAudio()
    {
        if (_resumeAudio is not null || AudioManager.Existing is not { } audio)
        {
            return;
        }
        _resumeAudio = static () => { };
        if (!audio.MusicPaused && AdBeingProcessed.Type != AdConfig.AdType.Interstitial)
        {
            audio.PauseMusic();
            _resumeAudio += audio.PlayMusic;
        }
        if (!audio.IsPausedLoopingSFX && AdBeingProcessed.Type != AdConfig.AdType.Interstitial)
        {
            audio.PauseAllLoopingSFX();
            _resumeAudio += audio.ResumeAllLoopingSFX;
        }
        if (VoiceoverManager.Existing is { IsPaused: false } voices)
        {
            voices.Pause();
            _resumeAudio += voices.Resume;
        }
    }

    // Whatever ends it, somebody waits for an end.
    protected override void OnDestroyed()
    {
        _resumeAudio?.Invoke();
        _resumeAudio = null;
        var callback = _callback;
        _callback = null;
        if (!App.IsQuitting)
        {
            callback?.Invoke(_isSuccess);
        }
    }

    private void Begin(IReadOnlyList<AdConfig.AdEntry> entries, Action<bool> callback, bool isShowing)
    {
        _callback = callback;
        StartRoutine(Try(entries, isShowing));
    }

    private IEnumerator Try(IReadOnlyList<AdConfig.AdEntry> entries, bool isShowing)
    {
        // Who asks may not expect an answer before its call has returned.
        yield return null;
        foreach (var entry in entries)
        {
            (AdBeingProcessed, _answer, _isDisplayed, _startedAt) = (entry, null, false, Clock.RealTime);
            AdvertisementHelper.CurrentAdType = entry.Type;
            Send(isShowing ? AdvertisementServiceStatus.AdDisplayRequested : AdvertisementServiceStatus.AdCacheRequested);
            if (isShowing)
            {
                AdvertisementTelemetry.LogRequest(entry, Service.ServiceName, "NONE");
                Guard.Run(() => CallService(entry), this);
            }
            else
            {
                Guard.Run(() => LoadAd(entry), this);
            }
            while (_answer is null && (_isDisplayed || AdDuration < Service.Advertisement.Configuration.AdHandlerWaitTime))
            {
                yield return null;
            }
            if (_answer is null)
            {
                Send(isShowing ? AdvertisementServiceStatus.AdDisplayTimedOut : AdvertisementServiceStatus.AdCacheTimedOut);
            }
            if (_answer == true && !isShowing)
            {
                Service.Advertisement.OnCached(entry);
            }
            _isSuccess |= _answer == true;
            // A refresh goes through all; a reward that failed is over.
            if ((_isSuccess && !Service.Listener.RefreshRequested) || (isShowing && entry.Type == AdConfig.AdType.Reward))
            {
                break;
            }
        }
        Destroy(SceneObject);
    }

    private void Answer(bool answer, AdvertisementServiceStatus status)
    {
        if (_answer is null)
        {
            _answer = answer;
            Send(status);
        }
    }

    private void Send(AdvertisementServiceStatus status) => Service.Listener.SendServiceStatus(status, AdvertisementHelper.LocationBeingShown);

    private void TellReward(AdRewardInfo.RewardResult result)
    {
        if (AdBeingProcessed.Type == AdConfig.AdType.Reward)
        {
            AdvertisementHelper.AdRewardResult(result == AdRewardInfo.RewardResult.None ? AdRewardInfo.RewardResult.RewardFailed : result);
            RewardAdsTelemetry.CloseRewardedAd(result, AdDuration, AdBeingProcessed.ShowCloseButton);
        }
    }
}
