using System;
using Roded.UI.Scrollers;
using Roded.UI.Scrollers.Behaviours;

namespace ZARQ.UI.Widgets;

/// <summary>A list that never flies faster than one can follow, however hard it is flung.</summary>
public class ClampedMomentumScrollBehaviour(ScrollItemController controller) : MomentumScrollBehaviour(controller)
{
    public float MaxVelocity { get; set; } = float.PositiveInfinity;

    protected override void StartScrollMomentum(ScrollTouchController area)
    {
        base.StartScrollMomentum(area);
        CurrentVelocity = MathF.Min(CurrentVelocity, MaxVelocity);
    }
}
