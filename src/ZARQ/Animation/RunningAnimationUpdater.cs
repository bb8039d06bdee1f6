using Engine.Objects;

namespace ZARQ.Animation;

/// <summary>Lets legs run as fast as a thing really moves.</summary>
public class RunningAnimationUpdater : AnimationUpdater
{
    public float SpeedRatio { get; private set; }

    public void Initialize(Transform target)
    {
    }

    public virtual void Dispose()
    {
    }

    public void ResetParameter(bool resetPosition = false)
    {
    }

    public override void UpdateAnimation(float deltaTime)
    {
    }
}
