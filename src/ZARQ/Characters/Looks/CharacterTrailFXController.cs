/*
 * Runs one timed trail at a time, with its animator, particles and sparkle sounds. TriggerTrailVFX
 * ends the running trail, starts the timer and shows the new one; UpdateController then counts the
 * time down, keeps the trail at its height and lets the sound follow the character's movement.
 * m_CurrentTrailVFXType and the timer are the shared state: the type picks the trail and its
 * sound, and the timer tells whether a boost is on. The trail ends through EndTrail, whether its
 * time has run out or another takes its place. The seasonal trail is copied from a template on
 * demand and destroyed afterwards.
 */
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Pausing;
using ZARQ.Seasonal;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>The glitter behind a pup that has had a treat.</summary>
public sealed class CharacterTrailFXController : BaseCharacterController, ICharacterNotification
{
    private const string ON_TRIGGER = "On";
    private const string OFF_TRIGGER = "Off";
    private const string ON_FOOT_TRIGGER = "OnFoot";
    private const string TURN_OFF_SPEED = "TurnOffSpeed";
    private const string LOOPING_SPARKLES_TAG = "Looping_Sparkles";
    private const float NORMAL_TURN_OFF_SPEED = 1;
    /// <summary>
    /// Passed to the animator as a float when a trail is paused or cut short; one that runs its
    /// full time uses the normal speed.
    /// </summary>
    private const float QUICK_TURN_OFF_SPEED = 5;

    [Authored]
    private TrailVFXDictionary m_TrailVFXs = new();

    /// <summary>The trail follows the height of this object, at the distance that they had at first.</summary>
    [Authored]
    private Transform m_MimicHeightTransform;

    private readonly ManualUpdateTimer m_TrailVFXTimer = new(0);
    private CharacterSpeedController m_SpeedController;
    private SeasonalProgressionService m_SeasonalProgressionService;
    private eTrailVFXType m_CurrentTrailVFXType = eTrailVFXType.None;
    private Vector3 m_DefaultLocalPosition;
    private float m_HeightOffset;

    public eTrailVFXType CurrentTrailVFXType => m_CurrentTrailVFXType;

    /// <summary>
    /// Looked up anew at each use, because the seasonal entry comes and goes. Null when no trail of
    /// the current type exists, which callers must check.
    /// </summary>
    private TrailVFXData CurrentTrail => m_TrailVFXs.Find(m_CurrentTrailVFXType);

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_SpeedController = character.GetCharacterController<CharacterSpeedController>();
        if (m_TrailVFXs.Find(eTrailVFXType.RegularTreat) is { } regular)
        {
            // Measured once on the regular trail and then used for whichever trail is showing.
            // With the trail at height 0.5 and the followed object at 0.8 the offset is -0.3, so
            // when the object rises to 1.2 the trail goes to 0.9.
            m_HeightOffset = Alive(m_MimicHeightTransform) ? regular.m_Transform.Position.Y - m_MimicHeightTransform.Position.Y : 0;
            if (character.IsOnFoot)
            {
                regular.m_TrailVFXAnimator.SetTrigger(ON_FOOT_TRIGGER);
            }
        }
        m_TrailVFXTimer.IsHandlingPauseManager = true;
        m_TrailVFXTimer.OnDone = () => EndTrail(NORMAL_TURN_OFF_SPEED);
        m_SeasonalProgressionService = Locator.Get<SeasonalProgressionService>();
        if (Alive(m_SeasonalProgressionService))
        {
            // A change of currency can make the seasonal copy out of date, so it is dropped and
            // made anew by the next seasonal trigger. The matching unsubscribe is handed to AtEnd,
            // so Dispose doesn't do it.
            m_SeasonalProgressionService.OnCurrencyChanged += DestroySeasonalTrail;
            AtEnd(() => m_SeasonalProgressionService.OnCurrencyChanged -= DestroySeasonalTrail);
        }
        Locator.Get<CharacterService>()?.RegisterNotificationReceiver(this);
    }

    public override void Dispose()
    {
        base.Dispose();
        Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this);
        m_TrailVFXTimer.Stop();
        StopLoopingSparkles();
        DestroySeasonalTrail();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        // Nothing moves or sounds while the game or the boost is paused, so a hidden trail can't
        // start its sparkles again from here.
        if (PauseManager.Instance.IsPaused || !m_TrailVFXTimer.IsStarted || m_TrailVFXTimer.IsPaused)
        {
            return;
        }
        m_TrailVFXTimer.UpdateTimer(deltaTime);
        // The update may have used up the last of the time. The trail is over then and must not be
        // moved or sounded any more.
        if (!m_TrailVFXTimer.IsStarted)
        {
            return;
        }
        if (CurrentTrail is { } trail && Alive(m_MimicHeightTransform))
        {
            var root = trail.m_Transform;
            // The height is set in world space first. The next line then centres the trail
            // sideways on its parent and keeps the local height that came out of this.
            root.Position = root.Position with { Y = m_MimicHeightTransform.Position.Y + m_HeightOffset };
            root.LocalPosition = new Vector3(0, root.LocalPosition.Y, 0);
        }
        // The sparkle loop is silent while the character stands still and starts again when it
        // moves, as long as the boost lasts.
        if (Alive(m_SpeedController) && m_SpeedController.IsCharacterMoving())
        {
            TryPlaySparkles(isNew: false);
        }
        else
        {
            StopSparkles();
        }
    }

    /// <summary>A boost goes over to the new form by itself; a trail that the new form has left from before ends.</summary>
    public override void TryTransferRuntimeInfo(Character currentCharacter)
    {
        base.TryTransferRuntimeInfo(currentCharacter);
        // Only an idle timer on the other character ends the trail here; while the other's boost
        // is running, this one is left as it is.
        if (currentCharacter.GetCharacterController<CharacterTrailFXController>() is { } other && !other.m_TrailVFXTimer.IsStarted)
        {
            StopCurrentBoostVFXAndSFX();
        }
    }

    /// <param name="duration">Seconds.</param>
    public void TriggerTrailVFX(eTrailVFXType trailVFXType, float duration)
    {
        // The old trail must end before m_CurrentTrailVFXType is overwritten, or nothing would
        // hide it later. It ends even if the new type turns out to have no trail.
        StopCurrentBoostVFXAndSFX();
        if (trailVFXType == eTrailVFXType.SeasonalTreat)
        {
            // The copy has to be in the dictionary before the lookup below, which otherwise finds
            // nothing and gives up.
            AddSeasonalTrail();
        }
        if (m_TrailVFXs.Find(trailVFXType) is not { } trail)
        {
            return;
        }
        // Timer and type are set before ShowTrail, which picks the colour by the type and plays
        // the start sound only while the timer is started.
        m_TrailVFXTimer.Start(duration);
        m_CurrentTrailVFXType = trailVFXType;
        ShowTrail(trail);
    }

    /// <summary>Hides the trail; its time stands still.</summary>
    public void PauseBoostVFX()
    {
        StopSparkles();
        if (CurrentTrail is { } trail)
        {
            HideTrail(trail, QUICK_TURN_OFF_SPEED);
            m_TrailVFXTimer.Pause();
        }
    }

    public void ResumeBoostVFX()
    {
        if (CurrentTrail is { } trail)
        {
            ShowTrail(trail);
            m_TrailVFXTimer.Resume();
        }
    }

    public void OnCurrentCharacterChanged(Character newCurrentCharacter)
    {
        if (newCurrentCharacter == m_Character)
        {
            TryPlaySparkles(isNew: false);
        }
        else
        {
            StopSparkles();
        }
    }

    private void ShowTrail(TrailVFXData trail)
    {
        // Remembered before UpdateController begins to move the trail. HideTrail puts it back, so
        // pausing and resuming doesn't let the position drift.
        m_DefaultLocalPosition = trail.m_Transform.LocalPosition;
        // An opposite trigger that is still waiting is cleared first, so that it can't turn the
        // trail off straight after it was turned on. HideTrail does the same the other way round.
        trail.m_TrailVFXAnimator.ResetTrigger(OFF_TRIGGER);
        trail.m_TrailVFXAnimator.SetTrigger(ON_TRIGGER);
        var colour = m_CurrentTrailVFXType switch
        {
            eTrailVFXType.SeasonalTreat => trail.m_TreatBuffTriggerName,
            eTrailVFXType.RegularTreat => m_Character.CharacterDefinition.TreatVFXColorTrigger,
            _ => null,
        };
        // Other trail types have no colour trigger, and a treat may come without one; the animator
        // then gets only the On trigger.
        if (!string.IsNullOrEmpty(colour))
        {
            trail.m_TrailVFXAnimator.SetTrigger(colour);
        }
        trail._trailVFXParticles.ForEach(static particles => particles.Play());
        TryPlaySparkles(isNew: true);
    }

    private void HideTrail(TrailVFXData trail, float turnOffSpeed)
    {
        trail.m_TrailVFXAnimator.SetFloat(TURN_OFF_SPEED, turnOffSpeed);
        trail.m_TrailVFXAnimator.ResetTrigger(ON_TRIGGER);
        trail.m_TrailVFXAnimator.SetTrigger(OFF_TRIGGER);
        trail.m_Transform.LocalPosition = m_DefaultLocalPosition;
        trail._trailVFXParticles.ForEach(static particles => particles.Stop());
    }

    private void StopCurrentBoostVFXAndSFX()
    {
        // Without a started timer there is no boost to end, so this can be called at any time.
        if (m_TrailVFXTimer.IsStarted)
        {
            m_TrailVFXTimer.Stop();
            EndTrail(QUICK_TURN_OFF_SPEED);
        }
    }

    private void EndTrail(float turnOffSpeed)
    {
        // The steps below and this one read m_CurrentTrailVFXType, so it is set to None only at
        // the very end.
        StopSparkles();
        if (CurrentTrail is { } trail)
        {
            HideTrail(trail, turnOffSpeed);
        }
        if (m_CurrentTrailVFXType == eTrailVFXType.SeasonalTreat)
        {
            DestroySeasonalTrail();
        }
        m_CurrentTrailVFXType = eTrailVFXType.None;
    }

    // The season brings its own, which is made only when it is needed.
    private void AddSeasonalTrail()
    {
        // An existing copy is used again. Without the service or its template nothing is added,
        // and TriggerTrailVFX then returns without starting the timer.
        if (m_TrailVFXs.ContainsKey(eTrailVFXType.SeasonalTreat) || !Alive(m_SeasonalProgressionService) || m_SeasonalProgressionService.SuperTreatVFX is not { } template)
        {
            return;
        }
        var regular = m_TrailVFXs.Find(eTrailVFXType.RegularTreat);
        // The copy goes beside the regular trail if there is one, otherwise under this
        // controller's own transform.
        var copy = Instantiate(template, regular is null ? Transform : regular.m_Transform.Parent);
        copy.Transform.LocalPosition = copy.Transform.Parent.LocalPosition;
        if (m_Character.IsOnFoot)
        {
            copy.SetTrigger(ON_FOOT_TRIGGER);
        }
        m_TrailVFXs[eTrailVFXType.SeasonalTreat] = new TrailVFXData
        {
            m_Transform = copy.Transform,
            m_TrailVFXAnimator = copy,
            m_TreatBuffTriggerName = m_SeasonalProgressionService.TreatBuffTriggerName,
        };
    }

    private void DestroySeasonalTrail()
    {
        if (m_TrailVFXs.Find(eTrailVFXType.SeasonalTreat) is { } trail)
        {
            // Taken out of the dictionary first, so that CurrentTrail no longer gives out an
            // object that is being destroyed. The object itself may be gone already, hence the
            // check.
            m_TrailVFXs.Remove(eTrailVFXType.SeasonalTreat);
            if (Alive(trail.m_Transform))
            {
                Destroy(trail.m_Transform.SceneObject);
            }
        }
    }

    private void TryPlaySparkles(bool isNew)
    {
        // Only the current character is heard, and only while its boost is on. Callers can
        // therefore ask without checking this themselves.
        if (!m_TrailVFXTimer.IsStarted || !Alive(m_Character) || !m_Character.IsCurrentCharacter)
        {
            return;
        }
        if (m_CurrentTrailVFXType == eTrailVFXType.SeasonalTreat)
        {
            IfAlive(m_SeasonalProgressionService)?.PlaySuperTreatBoostSFX(isNew);
        }
        else if (m_CurrentTrailVFXType == eTrailVFXType.RegularTreat && !AudioManager.IsInstanceNull)
        {
            // A new regular trail plays its start sound once. Later calls come every frame while
            // the character moves, so the loop is started only if its tag isn't playing yet.
            if (isNew)
            {
                Audio.SFX.Play("ZARQ_Car_TreatsBoostSparkles_Start");
            }
            else if (!AudioManager.Instance.IsLoopingSFXPlaying(LOOPING_SPARKLES_TAG))
            {
                AudioManager.Instance.PlayLoopingSFX(LOOPING_SPARKLES_TAG, null, "ZARQ_Car_TreatsBoostSparkles_LOOP", "ZARQ_Car_TreatsBoostSparkles_End", 1, true);
            }
        }
    }

    private void StopSparkles()
    {
        // Stops only the sound that belongs to the current type, and so does nothing once the type
        // is None.
        if (m_CurrentTrailVFXType == eTrailVFXType.SeasonalTreat)
        {
            IfAlive(m_SeasonalProgressionService)?.StopSuperTreatBoostSFX();
        }
        else if (m_CurrentTrailVFXType == eTrailVFXType.RegularTreat)
        {
            StopLoopingSparkles();
        }
    }

    private static void StopLoopingSparkles()
    {
        if (!AudioManager.IsInstanceNull && AudioManager.Instance.IsLoopingSFXPlaying(LOOPING_SPARKLES_TAG))
        {
            AudioManager.Instance.StopLoopingSFX(LOOPING_SPARKLES_TAG, true);
        }
    }
}
