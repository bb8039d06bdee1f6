using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>A trampoline between ground and roof. A tap sends the pup to the entrance on its own side.</summary>
public sealed class MiddleTrampolineBehaviour : WorldObjectTouchableBehavior
{
    [Authored, Needed]
    private Transform m_GroundTrampolineEntrance;

    [Authored, Needed]
    private Transform m_RooftopTrampolineEntrance;

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        if (Pup is { } pup)
        {
            pup.TryManualMoveTo(GetClosestTrampolineEntrance(pup).Position, isNewTouch: true, isTap: true);
            pup.ManualMoveDestination = Vector3.NoPoint;
        }
    }

    public override void OnNavigationTouched()
    {
        base.OnNavigationTouched();
        Pup?.ManualMoveDestination = Vector3.NoPoint;
    }

    private Transform GetClosestTrampolineEntrance(Character pup)
    {
        var from = pup.Transform.Position;
        return Vector3.DistanceSquared(from, m_GroundTrampolineEntrance.Position) < Vector3.DistanceSquared(from, m_RooftopTrampolineEntrance.Position)
            ? m_GroundTrampolineEntrance : m_RooftopTrampolineEntrance;
    }
}
