using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Touches;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>The pup stands and waits. After a while it does something charming.</summary>
public class CharacterIdleState : CharacterState
{
    /// <summary>Handed along with everything that the pup plays while it waits.</summary>
    protected List<Action> m_ProgressionCallbacks = [];

    [Authored]
    private bool _doInactivityAnimation;

    /// <summary>The name of an <see cref="Animation.eAnimationEvent"/>.</summary>
    [Authored]
    private string _idleInactivityEvent = "NONE";

    [Authored]
    private float _inactivityTime = 10;

    private readonly ManualUpdateTimer _inactivityTimer = new(0);

    public CharacterIdleState() => Run(_inactivityTimer, OnInactivity);

    public override void OnBegin()
    {
        base.OnBegin();
        ClearCachedBehaviours();
        ClearActionQueue();
        Locator.Get<HintService>()?.OnCharacterStopMoving(CurrentCharacter);
        GetController<VehicleSFXController>()?.Play();
        RestartInactivityTimer();
    }

    public override bool TryManualMove(Vector3 destination, bool isNewTouch, bool isTap)
    {
        GoToState(eCharacterStateID.MOVING);
        return true;
    }

    public override void OnTouchBegan(TouchEvent touch)
    {
        if (GetController<CharacterAnimationController>() is { } animation)
        {
            animation.TriggerAnimationEvent(Animation.eAnimationEvent.ON_TAPPED, null, [.. m_ProgressionCallbacks]);
            RestartInactivityTimer();
        }
    }

    public override void OnTouchTapped(TouchEvent touch) => DropCarriedItem();

    public void ToggleInactivityAnimation(bool isEnabled) => _doInactivityAnimation = isEnabled;

    private void RestartInactivityTimer() => _inactivityTimer.Start(_inactivityTime);

    private void OnInactivity()
    {
        RestartInactivityTimer();
        if (_doInactivityAnimation)
        {
            GetController<CharacterAnimationController>()?.TriggerAnimationEvent(_idleInactivityEvent, null, [.. m_ProgressionCallbacks]);
        }
    }
}
