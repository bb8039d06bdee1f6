using Engine;
using Engine.Assets;
using Engine.Objects;
using Roded.Advertising.Services;
using Roded.Audio;
using Roded.Audio.Voiceovers;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;

namespace Play.Advertising;

/// <summary>Shows a card, and complains when that comes in the middle of something or leaves the sound otherwise than it was.</summary>
public sealed class CardHandler : AdHandler
{
    private Card? _card;
    private string _sound = "";

    private static string Sound => AudioManager.Existing is { } audio
        ? $"music {!audio.MusicPaused}, page {audio.UIMusicAudioSource.IsPlaying}, effects {!audio.IsPausedLoopingSFX}, speech {VoiceoverManager.Existing is not { IsPaused: true }}" : "";

    protected override void LoadVideoAd(string id)
    {
        CardService.Loaded.Add(m_AdBeingProcessed.Location);
        CacheSuccess("");
    }

    protected override void CallService()
    {
        base.CallService();
        CardService.Loaded.Remove(m_AdBeingProcessed.Location);
        if (ItemProgressionService.PayoffInProgress() || VoiceoverManager.Existing is { IsPlaying: true } || Locator.Get<CharacterService>() is { CurrentCharacter.IsCharacterBusy: true })
        {
            EngineLog.Error($"A card covers something at {m_AdBeingProcessed.Location}.");
        }
        EngineLog.Warning($"A card comes at {m_AdBeingProcessed.Location}.");
        _sound = Sound;
        PauseAudio();
        _card = Instantiate(Resources.Load<SceneObject>("Cards/Card")!).GetComponent<Card>()!;
        _card.Closed += () => AdShowSuccess(AdRewardInfo.RewardResult.None);
        m_Listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayed);
    }

    protected override void OnDestroyed()
    {
        if (Alive(_card))
        {
            Destroy(_card!.SceneObject);
        }
        base.OnDestroyed();
        if (_sound != Sound && _sound.Length > 0 && !App.IsQuitting)
        {
            EngineLog.Error($"Before the card there was {_sound}, and now {Sound}.");
        }
    }
}
