using System;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.UI;

namespace ZARQ.Ftux;

/// <summary>The hand that shows a child where to touch. It points at one place, and does so again and again until it is stopped.</summary>
internal sealed class PointingHand(string timerId, Action onTimerDone)
{
    /// <summary>In seconds: a pup that has stood still for so long has arrived.</summary>
    public const float Rest = 0.8f;

    // In seconds: a child that has touched nothing for so long may not know how to get the pup away from what it plays with.
    private const float LongestInside = 15;

    // Touches elsewhere make the hand point at the same place again so many times; then it is looked for anew.
    private const int MostShownAgain = 3;

    // Of the picture's height.
    private const float Fingertip = 0.12f;

    private Vector3 m_HandHintWorldPosition;
    private float m_HandHintTimerDuration;
    private bool m_IsPlayingInWorldPosition = true;
    private Transform m_HandHintAnchorTransform;
    private Func<Vector3?> _findPlace;
    private Vector3? _pointedAt;
    private float _restsFor = float.PositiveInfinity;
    private float _insideFor;

    // The place that it shows has been touched.
    private bool _isObeyed;
    private int _shownAgain;

    public bool IsPointing => m_HandHintTimerDuration > 0;

    /// <summary>The place in the town, if the hand points at one.</summary>
    public Vector3? PointsAt => IsPointing ? _pointedAt : null;

    [AliveOrNull]
    private static HandHintUIHandler Picture => Locator.Get<UIService>()?.Hand;

    [AliveOrNull]
    private static Character Pup => Locator.Get<CharacterService>()?.CurrentCharacter;

    /// <summary>Each time, the hand points where the anchor is by then.</summary>
    public void PointAt(Transform anchor, float duration, bool isWorldPosition)
    {
        (m_HandHintAnchorTransform, _findPlace) = (anchor, null);
        (m_HandHintWorldPosition, m_HandHintTimerDuration, m_IsPlayingInWorldPosition) = (anchor.Position, duration, isWorldPosition);
        Play();
    }

    public void PointAt(Vector3 position, float duration, bool isWorldPosition)
    {
        (m_HandHintAnchorTransform, _findPlace) = (null, null);
        (m_HandHintWorldPosition, m_HandHintTimerDuration, m_IsPlayingInWorldPosition) = (position, duration, isWorldPosition);
        Play();
    }

    /// <summary>Asks each time where to point, and also as soon as the pup has arrived somewhere.</summary>
    /// <param name="findPlace">Null while there is nothing to point at.</param>
    public void PointAt(Func<Vector3?> findPlace, float duration, bool isWorldPosition)
    {
        (m_HandHintAnchorTransform, _findPlace) = (null, findPlace);
        (m_HandHintTimerDuration, m_IsPlayingInWorldPosition) = (duration, isWorldPosition);
        Play();
    }

    /// <summary>The same, but the hand comes only when the pup has stood for a moment.</summary>
    public void PointAtRest(Func<Vector3?> findPlace, float duration)
    {
        (m_HandHintAnchorTransform, _findPlace) = (null, findPlace);
        (m_HandHintTimerDuration, m_IsPlayingInWorldPosition, _restsFor) = (duration, true, 0);
    }

    public void Play() => Play(isAgain: false);

    /// <summary>Points at once at the same place, for a child that has touched something else.</summary>
    public void PlayAgain()
    {
        if (IsPointing)
        {
            Play(isAgain: true);
        }
    }

    public void Stop()
    {
        Picture?.StopHint();
        (m_HandHintAnchorTransform, _findPlace, m_HandHintTimerDuration) = (null, null, 0);
        TimerService.TryCleanUpTimer(timerId);
    }

    public void Update(float deltaTime)
    {
        foreach (var touch in Input.Touches)
        {
            _isObeyed |= HasPointedAt(touch.Position);
        }
        if (_findPlace is not null)
        {
            PointOnceAtRest(deltaTime);
        }
        ShowWayOut(deltaTime);
    }

    /// <summary>Whether a finger touches the place that the hand has shown last.</summary>
    public bool HasPointedAt(Vector2 finger)
        => _pointedAt is { } place && Locator.Get<SandboxCameraService>()?.MainCamera is { } camera && camera.WorldToScreen(place) is { Z: > 0 } seen
            && Vector2.Distance(new Vector2(seen.X, seen.Y), finger) < Window.Height * Fingertip;

    /// <summary>A place in the picture where a tap brings the pup nearer to its goal.</summary>
    public Vector3? FindWayTo(Vector3 goal)
    {
        var place = WayAhead.From(Pup, goal, _isObeyed);
        _isObeyed = false;
        return place;
    }

    private void Play(bool isAgain)
    {
        _shownAgain = isAgain && _restsFor >= Rest && _pointedAt is not null && _shownAgain < MostShownAgain ? _shownAgain + 1 : 0;
        var position = _shownAgain > 0 ? _pointedAt : _findPlace is { } find ? find() : Alive(m_HandHintAnchorTransform) ? m_HandHintAnchorTransform.Position : m_HandHintWorldPosition;
        _pointedAt = m_IsPlayingInWorldPosition ? position : null;
        if (position is { } shown && m_IsPlayingInWorldPosition)
        {
            if (WayAhead.IsInPicture(shown, 0, 0))
            {
                Picture?.PlayHintAtWorldPosition(shown, null);
            }
        }
        else if (position is { } onScreen && Locator.Get<UIService>() is not { IsCovered: true })
        {
            Picture?.PlayHintAtUIPosition(onScreen);
        }
        TimerService.TryStartTimer(timerId, m_HandHintTimerDuration, onTimerDone, keepPreviousCallbacks: false);
    }

    private void PointOnceAtRest(float deltaTime)
    {
        if (Pup?.CurrentStateID != eCharacterStateID.IDLE || FtuxState.IsCameraElsewhere)
        {
            _restsFor = 0;
        }
        else if (_restsFor < Rest && (_restsFor += deltaTime) >= Rest)
        {
            Play();
        }
    }

    // A lesson can go on only when the pup is free again, so the hand points at the arrow that ends its game.
    private void ShowWayOut(float deltaTime)
    {
        var canDrive = Pup?.CurrentStateID == eCharacterStateID.IDLE && Locator.Get<TouchNavigationService>() is { IsNavigationEnabled: true };
        if (canDrive || Input.Touches.Count > 0 || Picture is not { IsPlaying: false } hand || Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.CANCEL) is not { IsShowing: true, UIButton: { } arrow })
        {
            _insideFor = 0;
        }
        else if ((_insideFor += deltaTime) >= LongestInside)
        {
            hand.PlayHintAtUIPosition(arrow.Transform.Position);
        }
    }
}
