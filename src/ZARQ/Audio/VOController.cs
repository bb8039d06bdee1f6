using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Audio.Voiceovers;
using Roded.Audio.Voiceovers.Assets;
using Roded.QXV.Debugging;
using Roded.Types;
using ZARQ.Audio;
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

/// <summary>Plays the spoken lines of the game by their keys. All code that lets anybody speak uses this class.</summary>
public static class VOController
{
    public const string VOPath = "Voiceovers/";

    private static readonly List<eVOType> s_DisabledVOTypes = [];
    private static readonly Dictionary<eVOSession, Dictionary<string, int>> m_VOSessions = [];

    /// <summary>The period for which plays are counted.</summary>
    public enum eVOSession
    {
        /// <summary>The whole run.</summary>
        GLOBAL = 0,

        HERO_MODE_CYCLE = 1,
    }

    /// <summary>The name of the last line.</summary>
    public static string CurrentVoiceOver { get; private set; }

    public static VoiceoverResource CurrentVoiceoverResource { get; private set; }

    public static bool PlayZoneIntroVOs { get; set; } = true;

    public static bool IsPlaying => VoiceoverManager.Instance is { IsPlaying: true } || AudioManager.Existing?.IsVOSFXPlaying() == true;

    /// <summary>The resource of a line, or null. A file in the content comes before a resource that is made from the key.</summary>
    [AliveOrNull]
    public static VoiceoverResource GetVOResource(string name)
        => string.IsNullOrEmpty(name) ? null : Resources.Load<VoiceoverResource>(VOPath + name) ?? VoiceoverFamilies.Get(name);

    /// <summary>Every line ends: <paramref name="onEnd"/> comes also when it is left out, or when there is no such line.</summary>
    /// <param name="forceVOSequenceOnEndAction">The end of a sequence is told also when it broke off in the middle.</param>
    public static void PlayVoiceOver(
        string name,
        Action<VoiceoverResource> onEnd = null,
        Action<VoiceoverResource> onInterruptAction = null,
        Action<VoiceoverResource> onIgnored = null,
        bool forceVOSequenceOnEndAction = false,
        Action<VoiceoverResource> onStart = null)
    {
        var resource = GetVOResource(name);
        if (!Alive(resource) && name != eVoiceOverData.NONE && BuildInfo.IsDevelopmentBuild)
        {
            EngineLog.Warning($"Could not find a VO with name {(string.IsNullOrEmpty(name) ? "NO_NAME" : name)}");
        }
        PlayVoiceOver(resource, onEnd, onInterruptAction, onIgnored, forceVOSequenceOnEndAction, onStart);
    }

    /// <inheritdoc cref="PlayVoiceOver(string, Action{VoiceoverResource}, Action{VoiceoverResource}, Action{VoiceoverResource}, bool, Action{VoiceoverResource})"/>
    public static void PlayVoiceOver(
        VoiceoverResource resource,
        Action<VoiceoverResource> onEnd = null,
        Action<VoiceoverResource> onInterruptAction = null,
        Action<VoiceoverResource> onIgnored = null,
        bool forceVOSequenceOnEndAction = false,
        Action<VoiceoverResource> onStart = null)
    {
        if (!Alive(resource) || VoiceoverManager.Instance is not { } manager)
        {
            onEnd?.Invoke(null);
            return;
        }
        (CurrentVoiceOver, CurrentVoiceoverResource) = (resource.ResourceName, resource);
        var isIgnored = false;
        manager.Play(
            resource,
            onStart: onStart,
            onEnd: copy =>
            {
                if (isIgnored || forceVOSequenceOnEndAction || copy is not VoiceoverSequence { IsCurrentLast: false })
                {
                    onEnd?.Invoke(copy);
                }
            },
            onInterrupt: onInterruptAction,
            onIgnore: copy =>
            {
                isIgnored = true;
                onIgnored?.Invoke(copy);
            });
    }

    /// <summary>For screens over the game, which ask for something while that is paused. With the screen the line goes: <see cref="CancelVO(string)"/>.</summary>
    public static void PlayOverPause(string name) => VoiceoverManager.Instance?.Play(GetVOResource(name), isHeardInPause: true);

    /// <summary>Plays a line unless another one is playing.</summary>
    public static bool TryPlayVoiceOver(string name)
    {
        if (IsPlaying)
        {
            return false;
        }
        PlayVoiceOver(name);
        return true;
    }

    /// <summary>As a sound that nothing waits for, and only when nobody speaks.</summary>
    public static bool TryPlayVOSFX(string name)
    {
        if (IsPlaying || AudioManager.Instance is not { } audio)
        {
            return false;
        }
        audio.PlayVOSFX(name);
        return true;
    }

    /// <summary>Waits for the line that plays.</summary>
    public static void PlayVoiceOverQueuedOnce(string name)
    {
        if (GetVOResource(name) is { } resource)
        {
            var wasQueueable = resource.IsQueueable;
            resource.IsQueueable = true;
            PlayVoiceOver(resource, _ => resource.IsQueueable = wasQueueable, forceVOSequenceOnEndAction: true);
        }
    }

    /// <summary>Stops all others.</summary>
    public static void PlayVoiceOverForcedOnce(string name)
    {
        StopAllVoiceOvers();
        PlayVoiceOver(name);
    }

    /// <summary>Plays a line up to a number of times in a session.</summary>
    public static bool TryPlayPerSessionVO(
        string name,
        int maxTimesPlayed,
        eVOSession session = eVOSession.GLOBAL,
        Action<VoiceoverResource> onEnd = null,
        Action<VoiceoverResource> onInterruptAction = null,
        Action<VoiceoverResource> onIgnored = null)
    {
        if (TimesVOPlayed(name, session) >= maxTimesPlayed)
        {
            return false;
        }
        PlayVoiceOver(name, onEnd, onInterruptAction, onIgnored);
        AddPlayAttempts(name, 1, session);
        return true;
    }

    /// <summary>Plays at the first attempt and every so many after it: 0 never again, -1 every time.</summary>
    public static bool TryPlayVoWithAttemptsCheck(
        string name,
        int numberOfAttemptsToPlayOn,
        Action<VoiceoverResource> onEnd = null,
        Action<VoiceoverResource> onInterruptAction = null,
        Action<VoiceoverResource> onIgnored = null)
    {
        var attempts = TimesVOPlayed(name);
        var isDue = numberOfAttemptsToPlayOn == 0 ? attempts == 0 : attempts % numberOfAttemptsToPlayOn == 0;
        if (isDue)
        {
            PlayVoiceOver(name, onEnd, onInterruptAction, onIgnored);
        }
        AddPlayAttempts(name, 1);
        return isDue;
    }

    public static int TimesVOPlayed(string name, eVOSession session = eVOSession.GLOBAL)
        => m_VOSessions.GetValueOrDefault(session)?.GetValueOrDefault(name) ?? 0;

    public static void AddPlayAttempts(string name, int attempts, eVOSession session = eVOSession.GLOBAL)
    {
        if (!m_VOSessions.TryGetValue(session, out var counts))
        {
            m_VOSessions[session] = counts = [];
        }
        counts[name] = counts.GetValueOrDefault(name) + attempts;
    }

    /// <summary>Resets the counts of a session, except for <c>GLOBAL</c>.</summary>
    public static void ResetVOSession(eVOSession session)
    {
        if (session != eVOSession.GLOBAL)
        {
            m_VOSessions.Remove(session);
        }
    }

    public static void SetVOTypeEnabled(eVOType type, bool isEnabled)
    {
        s_DisabledVOTypes.Remove(type);
        if (!isEnabled)
        {
            s_DisabledVOTypes.Add(type);
        }
    }

    public static bool CanPlayVOType(eVOType type) => !s_DisabledVOTypes.Contains(type);

    public static void PlayCharacterComingSoonVO(CharacterName character)
    {
        var key = character switch
        {
            CharacterName.DINO_SAURIN => eVoiceOverData.COMING_SOON_SAURIN,
            CharacterName.DINO_GRUMO => eVoiceOverData.COMING_SOON_GRUMO,
            CharacterName.DINO_PELKO => eVoiceOverData.COMING_SOON_PELKO,
            CharacterName.MOTO_FERROX => eVoiceOverData.COMING_SOON_FERROX,
            CharacterName.VALDRO_NIVKA => eVoiceOverData.COMING_SOON_NIVKA,
            _ => null,
        };
        if (key is not null)
        {
            PlayVoiceOver(key);
        }
    }

    /// <summary>In seconds; for a sequence the length of all its lines.</summary>
    public static float GetClipLength(string name) => GetClipLength(GetVOResource(name));

    /// <inheritdoc cref="GetClipLength(string)"/>
    public static float GetClipLength(VoiceoverResource resource)
        => !Alive(resource) ? 0
            : resource is VoiceoverSequence sequence ? sequence.Voiceovers.Where(Life.Alive).Sum(static line => line.PlaybackDuration)
            : resource.PlaybackDuration;

    /// <summary>One of the lines behind a random one, or null.</summary>
    [AliveOrNull]
    public static VoiceoverResource GetRandomVoiceOver(string name)
    {
        if (GetVOResource(name) is RandomVoiceover random)
        {
            return random.Voiceovers.Count == 0 ? null : IfAlive(random.Voiceovers[SharedRandom.Range(0, random.Voiceovers.Count)]);
        }
        if (BuildInfo.IsDevelopmentBuild)
        {
            EngineLog.Warning(name + " is not a ramdom voiceover resource!!!");
        }
        return null;
    }

    /// <summary>Stops it without a word to anybody.</summary>
    public static void CancelVO(string name) => CancelVO(GetVOResource(name));

    /// <inheritdoc cref="CancelVO(string)"/>
    public static void CancelVO(VoiceoverResource resource)
    {
        if (Alive(resource))
        {
            VoiceoverManager.Instance?.Stop(resource);
        }
    }

    public static void ClearCallbacks(string name)
    {
        if (VoiceoverManager.Existing is { } manager && GetVOResource(name) is { } resource)
        {
            manager.ClearCallbacks(resource);
        }
    }

    public static void StopCurrentVoiceOver() => VoiceoverManager.Instance?.StopCurrent();

    public static void StopAllVoiceOvers() => VoiceoverManager.Instance?.Stop();

    public static void UnloadAllVOResources() => VoiceoverManager.Existing?.UnloadAllVoiceovers(unloadUnusedAssets: true);

    public static void PauseVOs() => VoiceoverManager.Instance?.Pause();

    public static void ResumeVOs() => VoiceoverManager.Instance?.Resume();

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset()
    {
        s_DisabledVOTypes.Clear();
        m_VOSessions.Clear();
        (CurrentVoiceOver, CurrentVoiceoverResource, PlayZoneIntroVOs) = (null, null, true);
    }
}
