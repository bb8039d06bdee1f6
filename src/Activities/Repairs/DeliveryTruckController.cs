using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A broken truck that looks better after each stage of its repair.</summary>
public class DeliveryTruckController : WorldObjectInteractionController
{
    private const string REPAIR_STAGE_ANIM_PARAM = "Stage{0}";

    [Authored]
    private Animator m_BrokenTruckAnimator;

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
