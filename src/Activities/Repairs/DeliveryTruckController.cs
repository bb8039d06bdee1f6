using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A broken truck that looks better after each stage of its repair.</summary>
public class DeliveryTruckController : WorldObjectInteractionController
{
    private const string REPAIR_STAGE_ANIM_PARAM = "Stage{0}";
    private const string BROKEN_STATE = "Broken";

    [Authored]
    private Animator m_BrokenTruckAnimator;

    // The next one begins with the first stage.
    public override void Cancel()
    {
        base.Cancel();
        IfAlive(m_BrokenTruckAnimator)?.Play(BROKEN_STATE);
    }

    /// <summary>Called by its timelines.</summary>
    public void SetAnimRepairStage(int stage)
    {
        if (!Alive(m_BrokenTruckAnimator))
        {
            return;
        }
        for (var earlier = stage - 1; earlier > 0; earlier--)
        {
            m_BrokenTruckAnimator.ResetTrigger(string.Format(REPAIR_STAGE_ANIM_PARAM, earlier));
        }
        m_BrokenTruckAnimator.SetTrigger(string.Format(REPAIR_STAGE_ANIM_PARAM, stage));
    }
}
