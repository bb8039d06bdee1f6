using Engine.Objects;
using Roded.UI.Scrollers;

namespace ZARQ.UI.Widgets;

/// <summary>A list that can be flung, but not too fast for the eye.</summary>
public abstract class MomentumScrollItemController : ScrollItemController
{
    [Authored]
    private float _maxMomentumScrollVelocity = 3000;

    public override void Initialize(bool force)
    {
        if (!IsInitialized || force)
        {
            base.Initialize(force);
            CurrentScrollBehaviour = new ClampedMomentumScrollBehaviour(this) { MaxVelocity = _maxMomentumScrollVelocity };
        }
    }
}
