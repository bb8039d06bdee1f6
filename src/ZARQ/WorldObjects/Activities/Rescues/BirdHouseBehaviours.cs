/*
 * Steers the birds of a bird house through its rescue. The fallen, payoff and fixed behaviours do
 * not call one another; each looks up the BirdHouseController of its world object in Initialize,
 * sends it animator triggers and lets go of it in Dispose. The payoff starts a flight and waits
 * for its timeline to stop before the birds sing and dance.
 */
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>A bird house lies in the grass, and the birds complain.</summary>
public sealed class BirdHouseFallenBehaviour : WorldObjectInteractionBehaviour
{
    private BirdHouseController m_BirdHouseController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_BirdHouseController = CurrentWorldObject?.GetController<BirdHouseController>();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_BirdHouseController = null;
    }

    /// <summary>
    /// OnHidden switches the animator off, so it is switched on again before it gets its trigger.
    /// </summary>
    public override void OnVisible()
    {
        base.OnVisible();
        IfAlive(m_BirdHouseController)?.SetAnimatorEnabled(true);
        IfAlive(m_BirdHouseController)?.SetTrigger(BirdHouseController.IDLE);
    }

    public override void OnHidden()
    {
        base.OnHidden();
        IfAlive(m_BirdHouseController)?.SetAnimatorEnabled(false);
    }

    public override void StartInteraction()
    {
        base.StartInteraction();
        IfAlive(m_BirdHouseController)?.SetTrigger(BirdHouseController.IDLE);
        // The interaction has no length of its own: it ends the state in the same call that starts
        // it.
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

    /// <summary>
    /// Silences the voice alone; GetVODataList lists the praise either way.
    /// </summary>
    [Authored]
    private bool m_PlayPraiseVO = true;

    private BirdHouseController m_BirdHouseController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_BirdHouseController = CurrentWorldObject?.GetController<BirdHouseController>();
    }

    public override void Dispose()
    {
        base.Dispose();
        // Otherwise a flight that stops after disposal would still call OnBirdsBack.
        IfAlive(m_BirdFlyTimeline)?.Stopped -= OnBirdsBack;
        m_BirdHouseController = null;
    }

    public List<VOData> GetVODataList() => PrefabVOData.ListOf(PRAISE_VO);

    protected override void ShowThanks()
    {
        SFX.Play("ZARQ_SB_SongBird");
        IfAlive(m_BirdHouseController)?.SetTrigger(BirdHouseController.FLY);
        if (Alive(m_BirdFlyTimeline))
        {
            // Taking the handler off first keeps it subscribed once, even if thanks are shown
            // again before the flight has stopped. Removing one that is not there does nothing.
            m_BirdFlyTimeline.Stopped -= OnBirdsBack;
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
        // One flight, one dance: the handler takes itself off, so a later run of the same timeline
        // does not set it going unless ShowThanks subscribes again.
        timeline.Stopped -= OnBirdsBack;
        IfAlive(m_BirdHouseController)?.PlaySingingParticles();
        IfAlive(m_BirdHouseController)?.SetTrigger(BirdHouseController.DANCE);
    }
}

/// <summary>From now on one hears the birds whenever one comes by.</summary>
public sealed class BirdHouseFixedBehaviour : WorldObjectEndInteractionBehaviour
{
    [Authored]
    private TimelinePlayer m_BirdFlyTimeline;

    private BirdHouseController m_BirdHouseController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_BirdHouseController = CurrentWorldObject?.GetController<BirdHouseController>();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_BirdHouseController = null;
    }

    public override void OnVisible()
    {
        base.OnVisible();
        if (!Alive(m_BirdHouseController))
        {
            return;
        }
        m_BirdHouseController.SetAnimatorEnabled(true);
        // Birds that are still on their flight when the house comes into view go on flying and do
        // not sing yet. Otherwise they sit idle, and the singing starts at once.
        if (IfAlive(m_BirdFlyTimeline) is { IsPlaying: true })
        {
            m_BirdHouseController.SetTrigger(BirdHouseController.FLY);
        }
        else
        {
            m_BirdHouseController.SetTrigger(BirdHouseController.IDLE);
            m_BirdHouseController.PlaySingingParticles();
        }
    }

    /// <summary>
    /// The particles are stopped along with the animator; OnVisible starts them anew if no flight
    /// is playing.
    /// </summary>
    public override void OnHidden()
    {
        base.OnHidden();
        IfAlive(m_BirdHouseController)?.SetAnimatorEnabled(false);
        IfAlive(m_BirdHouseController)?.StopSingingParticles();
    }
}
