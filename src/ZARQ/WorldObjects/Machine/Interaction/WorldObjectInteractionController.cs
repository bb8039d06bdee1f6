using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Content;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Touches;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>
/// Runs a pup's work on a world object, from its arrival until it is done or given up: the pup's place and direction, the camera, the
/// cancel button, and the way back to normal.
/// </summary>
[OnePerObject]
[EndsActivity]
public class WorldObjectInteractionController : WorldObjectBaseController, ISerializable
{
    /// <summary>The form in which one pup does it.</summary>
    [Serializable]
    public class sCharacterFormRequirement
    {
        public CharacterName CharacterName;
        public bool RequirePupInVehicle;
    }

    public const string SAVE_KEY = "Done";
    public const string PERCENT_SCORE_KEY = "percent_score";

    // Seconds.
    private const float MOVE_TO_ANCHOR_DURATION = 0.25f;
    private const float FOLLOW_UP_DURATION = 1;
    private const float MOVE_BACK_DURATION = 1;

    // Metres.
    private const float IN_PLACE = 0.1f;

    [Authored]
    protected WorldObjectInteractionBehaviour m_WorldObjectInteractionBehaviour;

    /// <summary>The place of the pup during the interaction.</summary>
    [Authored]
    protected Transform m_CharacterAnchor;

    [Authored]
    protected bool m_ChangeCharacterAnchorToNearest;

    [Authored]
    protected List<Transform> m_PossibleCharacterAnchorLocations = [];

    [Authored]
    protected List<CharacterToTransform> m_CharacterToCharacterAnchors = [];

    /// <summary>The pup looks at this object.</summary>
    [Authored]
    protected Transform m_RotateTowardAnchor;

    [Authored]
    protected List<CharacterToTransform> m_CharacterToRotateTowardAnchors = [];

    /// <summary>The place to which the pup goes on after it has turned.</summary>
    [Authored]
    protected List<CharacterToTransform> m_FollowUpCharactersToAnchor = [];

    [Authored]
    protected List<CharacterToTransform> m_FollowUpCharactersToRotateTowardAnchors = [];

    [Authored]
    protected Transform m_CompassTargetAnchor;

    [Authored]
    protected bool m_CanReplayInteraction;

    [Authored]
    protected bool m_StartInteractionOnWithinZone;

    [Authored]
    protected bool m_HasCustomUI = true;

    [Authored]
    protected bool m_ShowCancelButtonWhenInteractionReady = true;

    /// <summary>All pups get out of their vehicle or into it; otherwise only those with an entry of their own.</summary>
    [Authored]
    protected bool m_TryChangeCharacterForm = true;

    [Authored]
    protected bool m_RequirePupInVehicle = true;

    [Authored]
    protected List<sCharacterFormRequirement> m_CharacterForms = [];

    [Authored]
    protected eAnimationEvent m_CancelAnimationEvent = eAnimationEvent.NONE;

    [Authored]
    protected bool m_ForceRestartContextOnCancel = true;

    [Authored]
    protected bool m_MoveCharacterBackOnDoneOrCancel = true;

    [Authored]
    protected Transform m_OnCancelCharacterAnchor;

    [Authored]
    protected Transform m_OnCancelRotateTowardAnchor;

    [Authored]
    protected Transform m_OnCancelNavigateToAnchor;

    [Authored]
    protected bool _cancelInteractionOnFocusLost;

    /// <summary>When there are any, only these and the cancel button take touches meanwhile.</summary>
    [Authored]
    protected List<BaseTouchHandler> m_OnlyAcceptableTouchHandlers = [];

    [Authored]
    protected bool m_DoNotDisableTouch;

    [Authored]
    protected bool m_DisableNavigation = true;

    /// <summary>The side from which the camera shows how the pup comes and what is left afterwards, in degrees: 0 is the south, 90 the west. Without it the camera finds the clearest one.</summary>
    [Authored]
    protected float m_SeenFrom = float.NaN;

    [Authored]
    protected CameraZone m_CameraZone;

    [Authored]
    protected List<CharacterToCameraZone> m_CharacterToCameraZones = [];

    [Authored]
    protected bool m_EnableCameraZoneOnInteractionBegin = true;

    [Authored]
    protected bool m_DisableCameraZoneOnInteractionEnd = true;

    /// <summary>Shows above the object which pup can do it.</summary>
    [Authored]
    protected CharacterHintPopupController m_CharacterHintPopupController;

    /// <summary>Stand at their end when the object was done before.</summary>
    [Authored]
    protected List<TimelinePlayer> m_CompletedTimelines = [];

    /// <summary>The initial state of an object whose activity has been completed.</summary>
    [Authored]
    protected WorldObjectState m_CompletedState;

    [Authored]
    protected bool m_PlayGenericCharacterSelectedVO = true;

    protected CharacterService m_CharacterService;
    protected UIService m_UIService;

    private bool m_IsInteractionStarted;
    private Tween m_MoveTweener;

    // After its job, on the way back to where it stood.
    private Character m_Returning;
    private Vector3 m_LastCharacterPosition;
    private Action m_IsInteractionDoneAction;
    private Action m_OnCancelOverrideAction;

    /// <summary>Also when the object comes back as one that was done before.</summary>
    public event Action IsInteractionDoneAction { add => Handlers.AddOnce(ref m_IsInteractionDoneAction, value); remove => m_IsInteractionDoneAction -= value; }

    /// <summary>While anybody listens, this happens instead of a cancel.</summary>
    public event Action OnCancelOverrideAction { add => Handlers.AddOnce(ref m_OnCancelOverrideAction, value); remove => m_OnCancelOverrideAction -= value; }

    [AliveOrNull]
    public Transform CharacterAnchor
    {
        get
        {
            var own = CharacterToTransform.GetCharacterCustomAnchor(CurrentCharacterID, m_CharacterToCharacterAnchors);
            if (m_ChangeCharacterAnchorToNearest && CurrentCharacter is { } character && Vector3.Distance(character.Transform.Position, m_LastCharacterPosition) >= 1e-5f)
            {
                m_LastCharacterPosition = character.Transform.Position;
                m_CharacterAnchor = m_PossibleCharacterAnchorLocations.MinBy(place => Vector3.DistanceSquared(place.Position, m_LastCharacterPosition));
            }
            return IfAlive(own) ?? m_CharacterAnchor;
        }
    }

    public Transform RotateTowardAnchor
        => CharacterToTransform.GetCharacterCustomAnchor(CurrentCharacterID, m_CharacterToRotateTowardAnchors) ?? IfAlive(m_RotateTowardAnchor) ?? Transform;

    [AliveOrNull]
    public CameraZone CameraZone => CharacterToCameraZone.GetCharacterCustomCameraZone(CurrentCharacterID, m_CharacterToCameraZones) ?? m_CameraZone;

    /// <inheritdoc cref="m_SeenFrom"/>
    public float SeenFrom => m_SeenFrom;

    [AliveOrNull]
    public Transform CompassTargetAnchor => m_CompassTargetAnchor;

    public bool CanReplayInteraction => m_CanReplayInteraction;

    public bool StartInteractionOnWithinZone => m_StartInteractionOnWithinZone;

    public bool IsInteractionDone { get; private set; }

    /// <summary>A pup is at it.</summary>
    public bool IsInteractionStarted => m_IsInteractionStarted;

    public bool IsInteractionAvailable
        => !Alive(m_CharacterHintPopupController) || (m_CharacterHintPopupController.IsPopupValid && m_CharacterHintPopupController.IsShown);

    /// <summary>Whether the pup works at another thing. If it were called away, it would finish neither activity.</summary>
    public static bool IsPupAtWorkElsewhere(WorldObject thing)
        => Locator.Get<TouchNavigationService>()?.NavigationOff.Owners.Any(one => one.Owner is WorldObjectInteractionController job && Alive(job)
            && !job.Transform.IsOneWith(thing.Transform)) is true;

    [AliveOrNull]
    private Character CurrentCharacter => IfAlive(m_CharacterService)?.CurrentCharacter;

    private CharacterID CurrentCharacterID => CurrentCharacter?.CharacterID ?? CharacterID.NONE;

    [AliveOrNull]
    private UIHandler CancelHandler => IfAlive(m_UIService)?.GetUIHandler(eUIHandlerType.CANCEL);

    /// <summary>The score in percent that the activity left in the object's data.</summary>
    public static int TryGetPercentScore(WorldObject worldObject)
    {
        if (IfAlive(worldObject)?.WorldObjectData is not { } data || !data.GetCustomDataValue(PERCENT_SCORE_KEY, out var text))
        {
            return 0;
        }
        if (!int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var score))
        {
            Devorni.LogError($"Error in TryGetActivityPercentScore(). 'percent_score' key was set but the value was not parseable as an int. Value was: {text}", worldObject);
        }
        return score;
    }

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_CharacterService = Locator.Get<CharacterService>();
        m_UIService = Locator.Get<UIService>();
        SetCameraZoneEnable(false);
        IfAlive(m_CharacterHintPopupController)?.Show();
        if (_cancelInteractionOnFocusLost && Locator.Get<SandboxAreaService>() is { } areas)
        {
            areas.SandboxOnFocusLost += OnFocusLost;
            AtEnd(() => areas.SandboxOnFocusLost -= OnFocusLost);
        }
    }

    public override void Dispose()
    {
        if (m_IsInteractionStarted)
        {
            // The area is being unloaded while a pup is busy here.
            OnInteractionDoneOrCanceled();
            if (CurrentCharacter is { } character)
            {
                SetFree(character);
            }
        }
        StopListeningToCancelButton();
        (m_CharacterService, m_UIService) = (null, null);
        m_MoveTweener?.Kill();
        EndReturn();
        (m_IsInteractionDoneAction, m_OnCancelOverrideAction) = (null, null);
        base.Dispose();
    }

    public bool CanInteractWith(CharacterName characterName)
        => (!Alive(m_CharacterHintPopupController) || m_CharacterHintPopupController.IsPopupValid)
            && IfAlive(_worldObject)?.WorldObjectData?.IsCharacterValid(characterName) is not false;

    public bool TryChangeCharacterForm(CharacterName characterName)
        => m_TryChangeCharacterForm || m_CharacterForms.Exists(form => form.CharacterName == characterName);

    public bool RequirePupInVehicle(CharacterName characterName)
        => m_CharacterForms.Find(form => form.CharacterName == characterName)?.RequirePupInVehicle ?? m_RequirePupInVehicle;

    public void SetCameraZoneEnable(bool enable)
    {
        if (enable)
        {
            CameraZone?.SetEnabled(true);
            return;
        }
        IfAlive(m_CameraZone)?.SetEnabled(false);
        foreach (var zone in m_CharacterToCameraZones)
        {
            zone.CameraZone?.SetEnabled(false);
        }
    }

    /// <summary>The pup is there.</summary>
    public void StartInteraction()
    {
        if (m_IsInteractionStarted)
        {
            return;
        }
        m_IsInteractionStarted = true;
        _worldObject.Context?.DealWith(CurrentCharacter);
        TouchManager.Existing?.CancelAllTouches();
        var touchNavigation = Locator.Get<TouchNavigationService>();
        if (m_DisableNavigation)
        {
            IfAlive(touchNavigation)?.NavigationOff.Take(this);
        }
        if (m_EnableCameraZoneOnInteractionBegin)
        {
            SetCameraZoneEnable(true);
        }
        if (!m_DoNotDisableTouch)
        {
            _worldObject.WorldObjectTouchReceiver?.SetIsHandlingTouch(false, force: true);
        }
        _worldObject.WorldObjectZoneDetectionReceiver?.SceneObject.SetActive(false);
        IfAlive(m_CharacterHintPopupController)?.Hide(snap: false);
        if (m_HasCustomUI)
        {
            IfAlive(m_UIService)?.HideAll(snap: false);
        }
        IfAlive(touchNavigation)?.UpdateDestinationVisual(isMoving: false, newTouch: true, Vector3.Zero, isInteraction: false);
        if (CurrentCharacter is { } character)
        {
            MoveToAnchor(character);
        }
    }

    public virtual void ShowCancelButton()
    {
        if (CancelHandler is not { } cancel)
        {
            return;
        }
        cancel.Show(snap: false);
        if (cancel.UIButton is { } button)
        {
            button.ButtonFiredResponse -= TryCancel;
            button.ButtonFiredResponse += TryCancel;
        }
        if (m_OnlyAcceptableTouchHandlers.Count > 0)
        {
            cancel.SetButtonToAllowableTouch(true);
        }
    }

    public virtual void HideCancelButton()
    {
        CancelHandler?.Hide(snap: false);
        ReleaseCancelButton();
    }

    public virtual Hashtable Serialize() => IsInteractionDone ? new Hashtable { [SAVE_KEY] = true } : null;

    public virtual void Deserialize(Hashtable data)
    {
        if (data.ContainsKey(SAVE_KEY))
        {
            SetToDone();
        }
    }

    /// <summary>The player gives up, unless somebody has other plans for the cancel button.</summary>
    public void TryCancel()
    {
        if (m_OnCancelOverrideAction is { } instead)
        {
            Guard.Raise(instead);
        }
        else
        {
            Cancel();
        }
    }

    public virtual void Cancel()
    {
        StopListeningToCancelButton();
        TakeTouchesAgain();
        if (m_ForceRestartContextOnCancel)
        {
            _worldObject.ForceRestartContext();
        }
        IfAlive(m_CharacterHintPopupController)?.Show();
        WorldObjectInteractionGameEvent.SendEvent(null, _worldObject, WorldObjectInteractionGameEvent.eEventType.END);
        var data = _worldObject.WorldObjectData;
        IfAlive(data)?.CompletedActivity = false;
        SandboxActivityGameEvent.SendEvent(data, SandboxActivityGameEvent.eSandboxActivityStatus.ENDED,
            SandboxActivityGameEvent.eCompleteDetail.BACK_BUTTON, false, false, TryGetPercentScore(_worldObject));
        if (m_CancelAnimationEvent != eAnimationEvent.NONE)
        {
            CurrentCharacter?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(m_CancelAnimationEvent);
        }
        OnInteractionDoneOrCanceled();
        if (CurrentCharacter is { Carried.IsHeld: false } character)
        {
            // The activity may have had it high up.
            character.GetCharacterController<NavigationController>()?.TakeBack();
        }
    }

    /// <summary>The activity reached its end.</summary>
    public void OnInteractionDone()
    {
        if (IsInteractionDone)
        {
            return;
        }
        OnInteractionDoneOrCanceled();
        Guard.Raise(m_IsInteractionDoneAction);
        if (m_CanReplayInteraction)
        {
            TakeTouchesAgain();
            IfAlive(m_CharacterHintPopupController)?.Show();
        }
        else
        {
            IsInteractionDone = true;
            _worldObject.SaveState();
            _worldObject.WorldObjectData?.CompletedActivity = true;
        }
    }

    /// <summary>The pup stands and looks where it should.</summary>
    protected virtual void OnCharacterReadyToStartInteraction()
    {
        IfAlive(m_WorldObjectInteractionBehaviour)?.StartInteraction();
        foreach (var handler in m_OnlyAcceptableTouchHandlers)
        {
            handler.AddToAllowableTouches();
        }
        if (m_HasCustomUI && m_ShowCancelButtonWhenInteractionReady)
        {
            ShowCancelButton();
        }
        if (m_PlayGenericCharacterSelectedVO && CurrentCharacter is { } character
            && IfAlive(m_CharacterService)?.GetCharacterVOData(character.CharacterName) is { m_CharacterSelectedVO.Length: > 0 } lines)
        {
            VOController.PlayVoiceOver(lines.m_PickAPupSelectedVOWithDisable);
        }
        WorldObjectInteractionGameEvent.SendEvent(null, _worldObject, WorldObjectInteractionGameEvent.eEventType.BEGIN);
    }

    protected virtual void OnInteractionDoneOrCanceled()
    {
        m_IsInteractionStarted = false;
        foreach (var handler in m_OnlyAcceptableTouchHandlers)
        {
            handler.RemoveFromAllowableTouches();
        }
        ReleaseCancelButton();
        Locator.Get<TouchNavigationService>()?.NavigationOff.GiveBack(this);
        if (m_DisableCameraZoneOnInteractionEnd)
        {
            SetCameraZoneEnable(false);
        }
        if (CurrentCharacter is not { } character)
        {
            return;
        }
        character.GetCharacterController<CharacterInteractionController>()?.OnInteractionDone();
        if (m_MoveCharacterBackOnDoneOrCancel)
        {
            MoveBack(character);
        }
        else
        {
            SetFree(character);
        }
        IfAlive(m_UIService)?.ShowDefaults(snap: false);
    }

    private static void SetFree(Character character)
    {
        character.GetCharacterController<NavigationController>()?.EnableNavAgent(true);
        character.CharacterContext?.SetState(eCharacterStateID.IDLE);
    }

    // Onto its place, then it turns, then perhaps on to another place.
    private void MoveToAnchor(Character character)
    {
        character.StopMovement(stopMovementHint: true);
        character.GetCharacterController<NavigationController>()?.EnableNavAgent(false);
        Move(character, CharacterAnchor ?? character.Transform, MOVE_TO_ANCHOR_DURATION, () => Turn(character, RotateTowardAnchor, () => FollowUp(character)));
    }

    private void FollowUp(Character character)
    {
        var anchor = CharacterToTransform.GetCharacterCustomAnchor(character.CharacterID, m_FollowUpCharactersToAnchor);
        var lookAt = CharacterToTransform.GetCharacterCustomAnchor(character.CharacterID, m_FollowUpCharactersToRotateTowardAnchors) ?? anchor;
        if (Alive(anchor))
        {
            Move(character, anchor, FOLLOW_UP_DURATION, () => Turn(character, lookAt, OnCharacterReadyToStartInteraction));
        }
        else
        {
            Turn(character, lookAt, OnCharacterReadyToStartInteraction);
        }
    }

    private void MoveBack(Character character)
    {
        var back = IfAlive(m_OnCancelCharacterAnchor) ?? CharacterAnchor ?? character.Transform;
        // A pup that stands in its place already needn't keep the player waiting.
        var duration = Vector3.Distance(character.Transform.Position, back.Position) < IN_PLACE ? 0 : MOVE_BACK_DURATION;
        character.CharacterContext?.SetState(eCharacterStateID.NOT_MOVABLE);
        m_Returning = character;
        var wasSentTo = character.ManualMoveDestination;
        Turn(character, IfAlive(m_OnCancelRotateTowardAnchor) ?? CharacterAnchor, null);
        Move(character, back, duration, () =>
        {
            if (!EndReturn())
            {
                return;
            }
            if (character.ManualMoveDestination != wasSentTo)
            {
                // Somebody has tapped the ground on its way back.
                character.TryManualMoveTo(character.ManualMoveDestination, isNewTouch: true, isTap: true);
            }
            else if (Alive(m_OnCancelNavigateToAnchor))
            {
                character.TryManualMoveTo(m_OnCancelNavigateToAnchor.Position, isNewTouch: true, isTap: true);
            }
        });
    }

    // If something else has taken the pup meanwhile, it is for that to set it free.
    private bool EndReturn()
    {
        var character = m_Returning;
        m_Returning = null;
        if (!Alive(character) || character.CurrentStateID != eCharacterStateID.NOT_MOVABLE)
        {
            return false;
        }
        SetFree(character);
        return true;
    }

    private void Move(Character character, Transform to, float seconds, Action then)
    {
        m_MoveTweener?.Kill();
        m_MoveTweener = character.Transform.TweenPosition(to.Position, seconds).OnCompleted(then);
    }

    private static void Turn(Character character, Transform toward, Action then)
    {
        if (Alive(toward) && character.GetCharacterController<FacingTargetController>() is { } facing)
        {
            facing.RotateTowardTarget(toward.Position, snap: false, then);
        }
        else
        {
            then?.Invoke();
        }
    }

    private void TakeTouchesAgain()
    {
        _worldObject.WorldObjectTouchReceiver?.SetIsHandlingTouch(true, force: true);
        _worldObject.WorldObjectZoneDetectionReceiver?.SceneObject.SetActive(true);
    }

    private void ReleaseCancelButton()
    {
        StopListeningToCancelButton();
        if (m_OnlyAcceptableTouchHandlers.Count > 0)
        {
            CancelHandler?.SetButtonToAllowableTouch(false);
        }
    }

    private void StopListeningToCancelButton() => CancelHandler?.UIButton?.ButtonFiredResponse -= TryCancel;

    private void SetToDone()
    {
        IsInteractionDone = true;
        foreach (var timeline in m_CompletedTimelines)
        {
            timeline.InitialTime = timeline.Time = timeline.Duration;
            timeline.Evaluate();
        }
        if (Alive(m_CompletedState))
        {
            _worldObject.SetInitialState(m_CompletedState);
        }
        IfAlive(m_CharacterHintPopupController)?.Hide(snap: true);
        Guard.Raise(m_IsInteractionDoneAction);
    }

    private void OnFocusLost()
    {
        if (m_IsInteractionStarted)
        {
            TryCancel();
        }
    }
}
