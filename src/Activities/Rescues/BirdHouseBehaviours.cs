using Engine.Motion;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>A bird house lies in the grass, and the birds complain.</summary>
public sealed class BirdHouseFallenBehaviour : WorldObjectInteractionBehaviour
{
    [AliveOrNull]
    private BirdHouseController BirdHouseController => CurrentWorldObject?.GetController<BirdHouseController>();

    public override void OnVisible()
    {
        base.OnVisible();
        BirdHouseController?.SetAnimatorEnabled(true);
        BirdHouseController?.SetTrigger(BirdHouseController.IDLE);
    }

    public override void OnHidden()
    {
        base.OnHidden();
        BirdHouseController?.SetAnimatorEnabled(false);
    }

    public override void StartInteraction()
    {
        base.StartInteraction();
        BirdHouseController?.SetTrigger(BirdHouseController.IDLE);
        CurrentWorldObject?.ForceEndCurrentState();
    }
}

/// <summary>The hook has taken hold of the bird house.</summary>
public sealed class BirdHouseAttachBehaviour : WatchedAttachBehaviour;

/// <summary>The birds fly a round, then they dance and sing.</summary>
public sealed class BirdHousePayoffBehaviour : RescuePayoffBehaviour, ISpeaker
{
    [Authored]
    private TimelinePlayer m_BirdFlyTimeline;

    [Authored]
    private bool m_PlayPraiseVO = true;

    [AliveOrNull]
    private BirdHouseController BirdHouseController => CurrentWorldObject?.GetController<BirdHouseController>();

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_BirdFlyTimeline)?.Stopped -= OnBirdsBack;
    }

    protected override void ShowThanks()
    {
        SFX.Play("ZARQ_SB_SongBird");
        BirdHouseController?.SetTrigger(BirdHouseController.FLY);
        if (Alive(m_BirdFlyTimeline))
        {
            m_BirdFlyTimeline.Stopped += OnBirdsBack;
            m_BirdFlyTimeline.Play();
        }
    }

    protected override void SpeakPraise()
    {
        if (m_PlayPraiseVO)
        {
            VOController.PlayVoiceOver(PRAISE_VO);
        }
    }

    private void OnBirdsBack(TimelinePlayer timeline)
    {
        timeline.Stopped -= OnBirdsBack;
        BirdHouseController?.PlaySingingParticles();
        BirdHouseController?.SetTrigger(BirdHouseController.DANCE);
    }
}

/// <summary>Lets the birds sing whenever a pup comes by.</summary>
public sealed class BirdHouseFixedBehaviour : WorldObjectEndInteractionBehaviour
{
    [Authored]
    private TimelinePlayer m_BirdFlyTimeline;

    [AliveOrNull]
    private BirdHouseController BirdHouseController => CurrentWorldObject?.GetController<BirdHouseController>();

    public override void OnVisible()
    {
        base.OnVisible();
        if (!Alive(BirdHouseController))
        {
            return;
        }
        BirdHouseController.SetAnimatorEnabled(true);
        if (IfAlive(m_BirdFlyTimeline) is { IsPlaying: true })
        {
            BirdHouseController.SetTrigger(BirdHouseController.FLY);
        }
        else
        {
            BirdHouseController.SetTrigger(BirdHouseController.IDLE);
            BirdHouseController.PlaySingingParticles();
        }
    }

    public override void OnHidden()
    {
        base.OnHidden();
        BirdHouseController?.SetAnimatorEnabled(false);
        BirdHouseController?.StopSingingParticles();
    }
}
