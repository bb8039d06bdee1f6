using System;
using Roded.Audio.Voiceovers.Assets;
using Roded.Types;
using ZARQ.Characters;

/// <summary>Lines that can be switched off together.</summary>
public sealed class eVOType : TypeSafeEnum
{
    public static readonly eVOType NONE = new();
    public static readonly eVOType HERO_MISSION_PAYOFF = new();
    public static readonly eVOType HERO_MISSION_PAYOFF_REWARD = new();
    public static readonly eVOType REACTIONS = new();
    public static readonly eVOType PRIZE_ITEM_PAYOFF = new();
    public static readonly eVOType LOCKED_BADGE_SHOW_HOLOGRAM = new();
    public static readonly eVOType PICK_UP_ITEM_INTRO_CTA = new();

    private eVOType()
    {
    }

    public static implicit operator string(eVOType type) => type?.Value;

    public static implicit operator eVOType(string value) => CastedImplicitOperator<eVOType>(value);
}

/// <summary>Speaks the game's lines by their keys: everybody who has something to say goes through here.</summary>
public static class VOController
{
    public const string VOPath = "Voiceovers/";

    /// <summary>What plays are counted for.</summary>
    public enum eVOSession
    {
        /// <summary>The whole run.</summary>
        GLOBAL = 0,

        HERO_MODE_CYCLE = 1,
    }

    /// <summary>The name of the last line.</summary>
    public static string CurrentVoiceOver => null;

    public static VoiceoverResource CurrentVoiceoverResource { get; private set; }

    public static bool PlayZoneIntroVOs { get; set; } = true;

    public static bool IsPlaying => false;

    /// <summary>Null when there is none.</summary>
    [Engine.Objects.AliveOrNull]
    public static VoiceoverResource GetVOResource(string name) => null;

    /// <summary>Every line ends: <paramref name="onEnd"/> comes also when it is left out, or when there is no such line.</summary>
    /// <param name="forceVOSequenceOnEndAction">The end of a sequence is told also when it broke off in the middle.</param>
    public static void PlayVoiceOver(
        string name,
        Action<VoiceoverResource> onEnd = null,
        Action<VoiceoverResource> onInterruptAction = null,
        Action<VoiceoverResource> onIgnored = null,
        bool forceVOSequenceOnEndAction = false,
        Action<VoiceoverResource> onStart = null)
        => onEnd?.Invoke(null);

    /// <inheritdoc cref="PlayVoiceOver(string, Action{VoiceoverResource}, Action{VoiceoverResource}, Action{VoiceoverResource}, bool, Action{VoiceoverResource})"/>
    public static void PlayVoiceOver(
        VoiceoverResource resource,
        Action<VoiceoverResource> onEnd = null,
        Action<VoiceoverResource> onInterruptAction = null,
        Action<VoiceoverResource> onIgnored = null,
        bool forceVOSequenceOnEndAction = false,
        Action<VoiceoverResource> onStart = null)
        => onEnd?.Invoke(resource);

    /// <summary>Only when nobody speaks.</summary>
    public static bool TryPlayVoiceOver(string name) => false;

    /// <summary>Waits for the line that plays.</summary>
    public static void PlayVoiceOverQueuedOnce(string name)
    {
    }

    /// <summary>Stops all others.</summary>
    public static void PlayVoiceOverForcedOnce(string name)
    {
    }

    /// <summary>Only so many times a session.</summary>
    public static bool TryPlayPerSessionVO(
        string name,
        int maxTimesPlayed,
        eVOSession session = eVOSession.GLOBAL,
        Action<VoiceoverResource> onEnd = null,
        Action<VoiceoverResource> onInterruptAction = null,
        Action<VoiceoverResource> onIgnored = null) => false;

    /// <summary>Plays at the first attempt and every so many after it: 0 never again, -1 every time.</summary>
    public static bool TryPlayVoWithAttemptsCheck(
        string name,
        int numberOfAttemptsToPlayOn,
        Action<VoiceoverResource> onEnd = null,
        Action<VoiceoverResource> onInterruptAction = null,
        Action<VoiceoverResource> onIgnored = null) => false;

    public static int TimesVOPlayed(string name, eVOSession session = eVOSession.GLOBAL) => 0;

    public static void AddPlayAttempts(string name, int attempts, eVOSession session = eVOSession.GLOBAL)
    {
    }

    /// <summary>Forgets what was counted; the whole run's is never forgotten.</summary>
    public static void ResetVOSession(eVOSession session)
    {
    }

    public static void SetVOTypeEnabled(eVOType type, bool isEnabled)
    {
    }

    public static bool CanPlayVOType(eVOType type) => true;

    public static void PlayCharacterComingSoonVO(CharacterName character)
    {
    }

    /// <summary>In seconds; of a sequence all of it.</summary>
    public static float GetClipLength(string name) => 0;

    /// <inheritdoc cref="GetClipLength(string)"/>
    public static float GetClipLength(VoiceoverResource resource) => 0;

    /// <summary>One of the lines behind a random one, or null.</summary>
    [Engine.Objects.AliveOrNull]
    public static VoiceoverResource GetRandomVoiceOver(string name) => null;

    /// <summary>Stops it without a word to anybody.</summary>
    public static void CancelVO(string name)
    {
    }

    /// <inheritdoc cref="CancelVO(string)"/>
    public static void CancelVO(VoiceoverResource resource)
    {
    }

    public static void ClearCallbacks(string name)
    {
    }

    public static void StopCurrentVoiceOver()
    {
    }

    public static void StopAllVoiceOvers()
    {
    }

    public static void UnloadAllVOResources()
    {
    }

    public static void PauseVOs()
    {
    }

    public static void ResumeVOs()
    {
    }
}
