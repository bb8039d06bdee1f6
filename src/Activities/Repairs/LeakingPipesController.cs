using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets timelines replace two animators for a while.</summary>
public sealed class LeakingPipesController : WorldObjectBaseController
{
    [Authored, Needed]
    private Animator m_WaterFiltrationAnimator;

    [Authored, Needed]
    private Animator m_GenericGearBoxAnimator;

    private AnimatorController m_WaterFiltrationAnimController;
    private AnimatorController m_GenericGearBoxAnimController;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        (m_WaterFiltrationAnimController, m_GenericGearBoxAnimController) = (m_WaterFiltrationAnimator.Controller, m_GenericGearBoxAnimator.Controller);
    }

    public void RemoveAnimatorControllers() => (m_WaterFiltrationAnimator.Controller, m_GenericGearBoxAnimator.Controller) = (null, null);

    public void SetAnimatorControllers()
    {
        m_GenericGearBoxAnimator.Controller = m_GenericGearBoxAnimController;
        m_WaterFiltrationAnimator.Controller = m_WaterFiltrationAnimController;
    }
}
