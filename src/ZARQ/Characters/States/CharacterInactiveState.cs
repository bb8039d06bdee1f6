using Engine.Numbers;
using Engine.Paths;
using Roded.Touches;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>The pup stands in the world while another one is played. A tap changes that.</summary>
public class CharacterInactiveState : CharacterState
{
    // Others go round it as soon as it stands.
    private bool m_IsParked;

    public override void OnBegin()
    {
        base.OnBegin();
        GetController<NavigationController>()?.Stop();
        Locator.Get<TouchNavigationService>()?.UpdateDestinationVisual(false, true, Vector3.Zero, false);
        ClearActionQueue();
        SetCarriedTouchable(false);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        if (!m_IsParked && GetController<NavigationController>() is not { Agent.Velocity.LengthSquared: > 0 })
        {
            SetParked(true);
        }
    }

    public override void OnEnd()
    {
        base.OnEnd();
        SetParked(false);
        SetCarriedTouchable(true);
    }

    public override void OnCancel()
    {
        base.OnCancel();
        SetParked(false);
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

    private void SetParked(bool isParked)
    {
        m_IsParked = isParked;
        CurrentCharacter?.GetComponent<PathObstacle>()?.ComponentEnabled = isParked;
        GetController<NavigationController>()?.EnableNavAgent(!isParked);
    }

    private void SetCarriedTouchable(bool isTouchable)
    {
        if (GetController<BasePickupController>()?.PickupTarget is { } carried)
        {
            carried.WorldObjectTouchReceiver?.SetIsHandlingTouch(isTouchable);
        }
    }
}
