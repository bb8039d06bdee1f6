using System;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Hints;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Ftux;

/// <summary>
/// Brings the pup to where a step of a lesson wants it: dots and the hand lead there, and a pup that doesn't arrive for a long time
/// drives there by itself.
/// </summary>
internal sealed class Escort(FtuxState step, PointingHand hand)
{
    // In metres.
    private const float Near = 13;
    private const float Beside = 4;

    // In seconds: after LongestLed the pup drives by itself, for LongestRide at most, and tries again after BetweenRides.
    private const float LongestLed = 60;
    private const float LongestRide = 45;
    private const float BetweenRides = 15;

    private Transform _goal;
    private Action _onNear;
    private Transform _reached;
    private float _ledFor;
    private bool _drivesByItself;

    /// <summary>Where the pup is led; null when it is there.</summary>
    [AliveOrNull]
    public Transform Goal => IfAlive(_goal);

    /// <summary>Whether the pup is led to a goal, or stands before it.</summary>
    public bool HasGoal => Alive(_goal) || Alive(_reached);

    public void Begin() => _ledFor = 0;

    /// <param name="onNear">Called as soon as the goal is near and in the picture, and again if the pup drives past and comes back.</param>
    public void LeadTo(Transform goal, Action onNear)
    {
        (_goal, _onNear) = (goal, onNear);
        if (!TryArrive() && Locator.Get<CharacterService>()?.CurrentCharacter is { } pup)
        {
            // A camera on its way back, as from a ride, needn't also look along the way, which the hand shows as well.
            Locator.Get<RadarService>()?.ActivateRadarPath(pup.Transform.Position, goal.Position, playRevealSequence: !FtuxState.IsCameraElsewhere);
            // The camera may still be on its way back.
            hand.PointAtRest(() => Goal is { } place ? hand.FindWayTo(place.Position) : null, FtuxState.HINT_TIMER_DURATION);
        }
    }

    public void Stop()
    {
        if (Alive(_goal))
        {
            Locator.Get<RadarService>()?.HideRadarPath();
        }
        LetGo();
        _goal = null;
        hand.Stop();
        ForgetReached();
    }

    /// <summary>The pup may drive past the goal from now on.</summary>
    public void ForgetReached() => _reached = null;

    /// <summary>Notices when the pup comes to the goal, and when it drives past.</summary>
    public void Follow()
    {
        if (Alive(_goal))
        {
            TryArrive();
        }
        else if (Alive(_reached) && Locator.Get<CharacterService>()?.CurrentCharacter?.CurrentStateID == eCharacterStateID.IDLE && !FtuxState.IsCameraElsewhere && !WayAhead.IsInPicture(_reached.Position, 0, 0))
        {
            step.AllowAll();
            step.SetNavigation(true);
            LeadTo(_reached, _onNear);
        }
    }

    /// <summary>Lets the pup drive by itself when it hasn't arrived for a long time; no finger stops it then. Where pups go on foot it leaves its vehicle and comes back to it.</summary>
    /// <param name="place">Null while the pup needn't go anywhere.</param>
    public void TakeAlong(Vector3? place, float deltaTime)
    {
        if (place is not { } goal)
        {
            LetGo();
            return;
        }
        _ledFor += deltaTime;
        // When a child goes on touching other things, the camera shows them nearly all the time, and the pup drives on in between.
        if (_ledFor < LongestLed || (FtuxState.IsCameraElsewhere && _ledFor < LongestLed + LongestRide))
        {
            return;
        }
        if (Locator.Get<CharacterService>()?.CurrentCharacter is not { Carried.IsHeld: false } pup || Locator.Get<TouchNavigationService>() is not { IsNavigationEnabled: true }
            || _ledFor > LongestLed + LongestRide || Vector3.Distance(pup.Transform.Position, goal) < Beside)
        {
            LetGo();
            _ledFor = LongestLed - BetweenRides;
        }
        else if (pup.CurrentStateID == eCharacterStateID.MOVING && _drivesByItself)
        {
            step.KeepTouchesOff();
        }
        else if (!pup.IsCharacterBusy && pup.TryManualMoveTo(goal, isNewTouch: true, isTap: true) && !_drivesByItself)
        {
            _drivesByItself = true;
            step.SetTouches(false);
        }
    }

    private void LetGo()
    {
        if (_drivesByItself)
        {
            _drivesByItself = false;
            step.SetTouches(true);
        }
    }

    private bool TryArrive()
    {
        if (Locator.Get<CharacterService>()?.CurrentCharacter is not { } pup || FtuxState.IsCameraElsewhere || !(Vector3.Distance(pup.Transform.Position, _goal.Position) < Near)
            || !WayAhead.IsInPicture(_goal.Position, WayAhead.EdgeForGoals) || !FingerReach.CanTouch(_goal.GetComponentInParent<WorldObject>()))
        {
            return false;
        }
        var goal = _goal;
        Stop();
        _ledFor = 0;
        _onNear();
        _reached = Alive(_goal) ? null : goal;
        return true;
    }
}
