using Engine.Objects;
using Roded.Types;
using ZARQ.Racing;

namespace ZARQ.WorldObjects;

/// <summary>Starts both racers, or stops them.</summary>
public sealed class ChangeCharacterRacingStateBehaviour : WorldObjectBehavior
{
    /// <summary>Whether to end the racers' current state. Each knows the next one itself: a racer that has collected a boost starts with that.</summary>
    [Authored]
    private bool m_EndState;

    [Authored, TypeSafeEnum(typeof(eTrackMovementStateID))]
    private string m_TrackMovementState = eTrackMovementStateID.NONE;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.GetController<WorldObjectRacingController>()?.ChangeCharacterRaceStates(m_EndState, m_TrackMovementState);
    }
}
