using Engine.Objects;
using ZARQ.Characters;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.DUVK;

/// <summary>Jumps over a ramp. While the boat changes lanes, only ramps in the new lane count.</summary>
public sealed class PelkoJumpAction : CharacterAction
{
    [Authored, Needed]
    private PelkoSwitchLaneState m_SwitchState;

    public override bool CanTriggerAction(Character character, WorldObject worldObject)
        => character.CharacterContext?.CanTransitionToState(eCharacterStateID.INTERACTION) == true
            && (!m_SwitchState.IsStateRunning || m_SwitchState.TargetLanePosition == (int)worldObject.Transform.Position.X);

    public override void TriggerAction(Character character) => character.CharacterContext?.SetState(eCharacterStateID.INTERACTION);
}
