using Engine.Numbers;
using Roded.Touches;
using ZARQ.Services;
using ZARQ.Touches;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>The pup stands in the world while another one is played. A tap changes that.</summary>
public class CharacterInactiveState : CharacterState
{
    public override void OnBegin()
    {
        base.OnBegin();
        GetController<NavigationController>()?.Stop();
        Locator.Get<TouchNavigationService>()?.UpdateDestinationVisual(false, true, Vector3.Zero, false);
        ClearActionQueue();
        SetCarriedTouchable(false);
    }

    public override void OnEnd()
    {
        base.OnEnd();
        SetCarriedTouchable(true);
    }

    public override void OnCancel()
    {
        base.OnCancel();
        SetCarriedTouchable(true);
    }

    public override void OnTouchTapped(TouchEvent touch)
    {
        if (Locator.Get<CharacterService>() is not { } characters)
        {
            return;
        }
        var previous = characters.CurrentCharacter;
        if (characters.TrySwapCharacter(new CharacterSwapData { CharacterName = CurrentCharacter.CharacterName }))
        {
            CharacterChangeGameEvent.SendEvent(CharacterChangeGameEvent.eChangePointType.FREE_GAME_PLAY, Alive(previous) ? previous.CharacterName : CharacterName.NONE, CurrentCharacter.CharacterName);
        }
        else
        {
            IfAlive(previous)?.StopMovement(false);
        }
    }

    private void SetCarriedTouchable(bool isTouchable)
        => GetController<BasePickupController>()?.PickupTarget?.GetComponent<WorldObjectTouchReceiver>()?.SetIsHandlingTouch(isTouchable);
}
