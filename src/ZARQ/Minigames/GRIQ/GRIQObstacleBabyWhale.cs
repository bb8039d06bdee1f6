using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.GRIQ;

/// <summary>A small whale that is clean, and enjoys being washed all the same.</summary>
public sealed class GRIQObstacleBabyWhale : GRIQObstacle
{
    private const string SWIM_TRIGGER = "Swim";

    [Authored, Needed]
    private AnimationController m_AnimationController;

    public override void Initialize()
    {
        base.Initialize();
        m_AnimationController.Initialize(null);
        m_AnimationController.SetTrigger(SWIM_TRIGGER);
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_AnimationController)?.Dispose();
    }

    public override void TryPlayAnimation()
    {
        base.TryPlayAnimation();
        m_AnimationController.SetTrigger(SWIM_TRIGGER);
    }
}
