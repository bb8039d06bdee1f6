using Engine.Objects;
using ZARQ.StateMachines;

namespace ZARQ.Characters;

/// <summary>Another thing moves the pup: a seesaw, a ride, a lift.</summary>
public class CharacterMoveByOtherState : CharacterState
{
    /// <summary>Takes the buttons to the other pups and to the map away for as long, if this is the one that is played.</summary>
    [Authored]
    private bool _toggleCharacterTray;

    private CollisionController m_CollisionController;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        m_CollisionController = GetController<CollisionController>();
    }

    public override void OnBegin()
    {
        base.OnBegin();
        StopLeaning();
        GetController<CharacterRacingOrientationOffsetController>()?.IsEnabled = true;
        AtEnd(() => GetController<CharacterRacingOrientationOffsetController>()?.IsEnabled = false);
        if (_toggleCharacterTray && CurrentCharacter.IsCurrentCharacter)
        {
            HideWaysOut();
        }
    }

    public override void UpdateMachineState(float deltaTime)
    {
        IfAlive(m_CollisionController)?.DoCollisionCast();
        // The ride may have gone with its area.
        CurrentCharacter.Carried.ForgetMissing();
    }
}
