using ZARQ.Characters;

namespace ZARQ.Minigames.QELT;

/// <summary>Lirra has seen one.</summary>
public sealed class CharacterCowSpottedState : CharacterState
{
    public override void OnBegin()
    {
        base.OnBegin();
        GetController<CowSpottingController>()?.NotifyCowSpotted(CurrentCharacter?.CharacterBehaviourHandler?.CurrentWorldObject);
        // With the last one the game is over, and she is gone.
        if (IsRunning)
        {
            OnEnd();
        }
    }
}
