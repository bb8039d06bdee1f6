using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Changes what the pup does after one of its own states.</summary>
public class ChangeCharacterEndStateBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected bool _triggerOnActivate;

    [Authored]
    protected bool _triggerOnDeactivate;

    /// <summary>The ids of states of the pup.</summary>
    [Authored]
    protected string _characterState = "";

    [Authored]
    protected string _overrideNextState = "";

    protected override bool TriggersOnActivate => _triggerOnActivate;

    protected override bool TriggersOnDeactivate => _triggerOnDeactivate;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Locator.Get<CharacterService>()?.CurrentCharacter?.CharacterContext is { } states && states.GetState(_characterState) is CharacterState state)
        {
            state.OverrideNextState(states.GetState(_overrideNextState) as CharacterState);
        }
    }
}
