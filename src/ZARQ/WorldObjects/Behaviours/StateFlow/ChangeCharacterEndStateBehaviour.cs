using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Changes which state follows one of the pup's own.</summary>
public class ChangeCharacterEndStateBehaviour : SelfTriggeringBehavior
{
    /// <summary>When the object's state stops, the pup does as before; also one that is no longer the one that is played.</summary>
    [Authored]
    protected bool _putBackOnDeactivate;

    /// <summary>The ids of states of the pup.</summary>
    [Authored]
    protected string _characterState = "";

    [Authored]
    protected string _overrideNextState = "";

    private CharacterState _changed;
    private CharacterState _nextBefore;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        PutBack();
        if (Pup?.CharacterContext is { } states && states.GetState(_characterState) is CharacterState state)
        {
            if (_putBackOnDeactivate)
            {
                (_changed, _nextBefore) = (state, state.GetNextState() as CharacterState);
                AtEnd(PutBack);
            }
            state.OverrideNextState(states.GetState(_overrideNextState) as CharacterState);
        }
    }

    private void PutBack()
    {
        IfAlive(_changed)?.OverrideNextState(_nextBefore);
        (_changed, _nextBefore) = (null, null);
    }
}
