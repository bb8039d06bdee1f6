using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using ZARQ.Audio;
using ZARQ.Characters.Animation;

namespace ZARQ.WorldObjects;

/// <summary>Throws the pup onto a roof, or over one. Its timeline says what the pup does in the air, and which sounds are heard.</summary>
public sealed class TrampolineBehaviour : GroundRooftopsAccessBehaviour
{
    private static readonly string[] s_bounces = ["ZARQ_SB_TrampoBounce_1", "ZARQ_SB_TrampoBounce_2", "ZARQ_SB_TrampoBounce_3"];

    /// <summary>A sound for each bounce.</summary>
    [Authored]
    private List<SoundClip> m_ExtraAudioPerBouce = [];

    [Authored]
    private bool m_EndStateOnTimelineDone;

    [Authored]
    private WorldObjectBehavior m_ToTriggerOnTimelineStarted;

    [Authored]
    private WorldObjectBehavior m_ToTriggerOnTimelineDone;

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        if (IsWithinZone)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        if (!CanStartInteraction || Ride.IsUnderWay)
        {
            return;
        }
        base.TriggerBehavior();
        if (Ride.IsUnderWay)
        {
            IfAlive(m_ToTriggerOnTimelineStarted)?.TriggerBehavior();
        }
    }

    // The methods below are called by timelines.

    public void TriggerNormalJumping() => Ride.Animate(eAnimationEvent.HOPSCOTCH_JUMPING);

    public void TriggerTrampolineJumpingEvent() => Ride.Animate(eAnimationEvent.TRAMPOLINE_JUMPING);

    public void TriggerQuadrupleTrampolineJumpingEvent() => Ride.Animate(eAnimationEvent.QUADRUPLE_JUMPING);

    public void TriggerTrampoBounceSFX(int index)
    {
        if (index >= 0 && index < s_bounces.Length)
        {
            SFX.Play(s_bounces[index]);
        }
    }

    public void TriggerBounceSFX(string name) => SFX.Play(name);

    public void TriggerTrampoStartSFX() => SFX.Play("ZARQ_SB_TrampoStart");

    public void TriggerTrampoEndSFX() => SFX.Play("ZARQ_SB_TrampoEnd");

    public void TriggerShipSingleTrampoSFX() => SFX.Play("ZARQ_Ship_SideTrampo");

    public void TriggerShipMultiTrampoSFX() => SFX.Play("ZARQ_Ship_MultTrampo");

    public void TriggerSewerTrampoSFX() => SFX.Play("ZARQ_SB_SewerTrampo");

    public void TriggerWaterStartSFX() => SFX.Play("ZARQ_Aquenne_WaterTrampoline_1");

    public void TriggerWaterEndSFX() => SFX.Play("ZARQ_Aquenne_WaterTrampoline_2");

    public void TriggerExtraBounceSFX(int index)
    {
        if (index >= 0 && index < m_ExtraAudioPerBouce.Count)
        {
            AudioManager.Existing?.PlaySFX(m_ExtraAudioPerBouce[index]);
        }
    }

    protected override void OnTimelineDone(TimelinePlayer timeline)
    {
        base.OnTimelineDone(timeline);
        IfAlive(m_ToTriggerOnTimelineDone)?.TriggerBehavior();
        if (m_EndStateOnTimelineDone)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
