using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>
/// Plays sounds when its state begins or it is triggered: one of several, some at certain moments, or a loop while the state lasts, the pup
/// is near, or it moves.
/// </summary>
public class PlaySFXBehaviour : WorldObjectBehavior
{
    /// <summary>After so many seconds without a sound, a row of numbered ones begins anew.</summary>
    public const float SequentialSFXTime = 2;

    public const int LoopingTagMaxIndex = 10;

    public const string LoopTagFormat = "{0}:{1}";

    /// <summary>Sounds at their moments, counted from the trigger or from the pup's arrival in the zone.</summary>
    [Authored]
    protected ZARQAudioManager.sSFXTrigger[] m_TimedSFXs = [];

    /// <summary>Whoever comes into the zone begins them anew. Off, they stay in time with what is seen meanwhile.</summary>
    [Authored]
    private bool m_RestartsWithinZone = true;

    /// <summary>Each time one of these sounds plays, by chance.</summary>
    [Authored]
    protected List<string> m_RandomSFXs = [];

    [Authored]
    protected bool m_PlaySFXOnActivate = true;

    [Authored]
    protected bool m_PlaySFXOnDeactivate;

    /// <summary>The sound doesn't start again while it is still playing.</summary>
    [Authored]
    protected bool m_LimitAmountOfAudioPlayed;

    [Authored]
    protected float m_Volume = 1;

    [Authored]
    protected bool _fadeIn;

    /// <summary>The name has a {0}, which counts up from 1 with each sound.</summary>
    [Authored]
    protected bool _useSequentialIndex;

    [Authored]
    protected int _maxIndex = -1;

    [Authored]
    protected bool m_LoopWithinZone;

    [Authored]
    protected bool m_LoopSFX;

    /// <summary>By which the loop is known; two of the same are never heard at once.</summary>
    [Authored]
    protected string m_SFXTag = "";

    [Authored]
    protected string m_SFXLoopStart = "";

    [Authored]
    protected string m_SFXLoop = "";

    [Authored]
    protected string m_SFXLoopEnd = "";

    [Authored]
    protected bool _triggerLoopOnSameState;

    [Authored]
    protected bool _playLoopIfCharacterMoving;

    [Authored]
    protected bool m_StopLoopingSFXOnDeactivate = true;

    [Authored]
    protected bool m_StopLoopingSFXOnOutsideZone = true;

    [Authored]
    protected bool m_StopLoopingSFXOnCleanUp = true;

    [Authored]
    protected bool m_StopLoopingOnVehicleStop;

    private readonly ManualUpdateTimer _sequentialSFXTimer = new(SequentialSFXTime) { IsHandlingPauseManager = true };
    private float m_CurrentTime;

    // The timed sounds have been begun.
    private bool m_IsTimed;
    private CharacterName m_CurrentCharacter;
    private VehicleSFXController m_VehicleSfxController;
    private CharacterSpeedController _speedController;
    private int _currentIndex = 1;
    private int _loopTagIndex;

    public PlaySFXBehaviour() => Run(_sequentialSFXTimer, ResetSequentialSFX);

    /// <summary>The tag of the loop that was started last.</summary>
    public string CurrentLoopingTag { get; private set; }

    protected internal override bool NeedsUpdates => m_TimedSFXs.Length > 0 || _useSequentialIndex || _playLoopIfCharacterMoving;

    private bool IsLooping => CurrentLoopingTag is not null && AudioManager.Existing?.LoopingSFXs.ContainsKey(CurrentLoopingTag) is true;

    public override void Dispose()
    {
        base.Dispose();
        if (m_StopLoopingSFXOnCleanUp)
        {
            RemoveLoopingSFX();
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        (_speedController, m_IsTimed) = (null, false);
        m_CurrentCharacter = Pup?.CharacterName ?? CharacterName.NONE;
        if (m_PlaySFXOnActivate)
        {
            TriggerBehavior();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_PlaySFXOnDeactivate)
        {
            TriggerBehavior();
        }
        _speedController = null;
        if (m_StopLoopingSFXOnDeactivate)
        {
            RemoveLoopingSFX();
        }
        ResetSequentialSFX();
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_IsTimed)
        {
            m_CurrentTime += deltaTime;
            PlayDueSFXs();
        }
        if (!_playLoopIfCharacterMoving || !Alive(_speedController))
        {
            return;
        }
        if (!_speedController.IsCharacterMoving())
        {
            RemoveLoopingSFX();
        }
        else if (!IsLooping)
        {
            PlayLoopingSFX();
        }
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (m_LoopWithinZone && IsCurrent(caster))
        {
            PlayLoopingSFX();
        }
        if (m_RestartsWithinZone)
        {
            RestartTimedSFXs();
        }
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        if (!m_LoopWithinZone || !m_StopLoopingOnVehicleStop || !IsCurrent(caster))
        {
            return;
        }
        m_VehicleSfxController = IfAlive(m_VehicleSfxController) ?? Pup?.GetCharacterController<VehicleSFXController>();
        if (m_VehicleSfxController is null or { IsNotPlayingMoveSFX: true })
        {
            RemoveLoopingSFX();
        }
        else if (!IsLooping)
        {
            PlayLoopingSFX();
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        LeaveZone(caster, m_StopLoopingSFXOnOutsideZone);
    }

    public override void OnZoneCancelled(ZoneDetectionCasterController caster)
    {
        base.OnZoneCancelled(caster);
        LeaveZone(caster, stopsLoop: true);
    }

    public override void TriggerBehavior()
    {
        if (_triggerLoopOnSameState && !IsOnSameState)
        {
            return;
        }
        base.TriggerBehavior();
        RestartTimedSFXs();
        if (m_LoopSFX && _playLoopIfCharacterMoving)
        {
            _speedController = Pup?.GetCharacterController<CharacterSpeedController>();
        }
        else if (m_LoopSFX)
        {
            PlayLoopingSFX();
        }
        if (m_RandomSFXs.GetRandomValue(null) is { Length: > 0 } name)
        {
            PlayOnce(name);
        }
    }

    public void PlayLoopingSFX()
    {
        CurrentLoopingTag = m_SFXTag;
        if (_fadeIn)
        {
            // The one before may still be fading out under its own tag.
            _loopTagIndex = _loopTagIndex % LoopingTagMaxIndex + 1;
            CurrentLoopingTag = string.Format(CultureInfo.InvariantCulture, LoopTagFormat, m_SFXTag, _loopTagIndex);
        }
        if (!IsLooping)
        {
            AudioManager.Instance?.PlayLoopingSFX(CurrentLoopingTag, m_SFXLoopStart, m_SFXLoop, m_SFXLoopEnd, m_Volume, _fadeIn);
        }
    }

    public void RemoveLoopingSFX()
    {
        if ((!m_LoopWithinZone && !m_LoopSFX) || !IsLooping)
        {
            return;
        }
        if (_fadeIn)
        {
            AudioManager.Existing.StopLoopingSFX(CurrentLoopingTag, fadeOut: true);
        }
        else
        {
            AudioManager.Existing.RemoveLoopingSFX(CurrentLoopingTag);
        }
    }

    public void ResetSequentialSFX()
    {
        _sequentialSFXTimer.Stop();
        _currentIndex = 1;
    }

    protected internal override void WaitForTrigger()
    {
        base.WaitForTrigger();
        m_RestartsWithinZone = false;
    }

    private static bool IsCurrent(ZoneDetectionCasterController caster) => IfAlive(caster.Character)?.IsCurrentCharacter is true;

    private void LeaveZone(ZoneDetectionCasterController caster, bool stopsLoop)
    {
        if (stopsLoop && IsCurrent(caster))
        {
            m_VehicleSfxController = null;
            RemoveLoopingSFX();
        }
    }

    private void RestartTimedSFXs()
    {
        (m_CurrentTime, m_IsTimed) = (0, true);
        ZARQAudioManager.ResetTimedTriggers(m_TimedSFXs);
        PlayDueSFXs();
    }

    private void PlayDueSFXs()
    {
        if (AudioManager.Existing is { } audio)
        {
            using var here = audio.PlaceEffects(Transform.Position);
            ZARQAudioManager.TriggerTimedSFXs(m_TimedSFXs, m_CurrentTime, m_CurrentCharacter, volume: m_Volume);
        }
    }

    private void PlayOnce(string name)
    {
        if (_useSequentialIndex)
        {
            name = string.Format(CultureInfo.InvariantCulture, name, _currentIndex);
            _currentIndex = Math.Min(_currentIndex + 1, _maxIndex);
            _sequentialSFXTimer.Start(SequentialSFXTime);
        }
        if (AudioManager.Instance is { } audio && !(m_LimitAmountOfAudioPlayed && audio.IsSFXPlaying(audio.FindSFX(name))))
        {
            using var here = audio.PlaceEffects(Transform.Position);
            audio.PlaySFX(name, volume: m_Volume);
        }
    }
}
