using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Touches;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>
/// Runs what a pup does at a world object, from arriving there until it is done or given up: where the pup stands and looks,
/// the camera, the cancel button, and everything put back afterwards.
/// </summary>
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

    [Authored]
    protected WorldObjectInteractionBehaviour m_WorldObjectInteractionBehaviour;

    /// <summary>Where the pup stands.</summary>
    [Authored]
    protected Transform m_CharacterAnchor;

    [Authored]
    protected bool m_ChangeCharacterAnchorToNearest;

    [Authored]
    protected List<Transform> m_PossibleCharacterAnchorLocations = [];

    [Authored]
    protected List<CharacterToTransform> m_CharacterToCharacterAnchors = [];

    /// <summary>What the pup looks at.</summary>
    [Authored]
    protected Transform m_RotateTowardAnchor;

    [Authored]
    protected List<CharacterToTransform> m_CharacterToRotateTowardAnchors = [];

    /// <summary>Where it goes on to after turning.</summary>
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

    /// <summary>Else only the pups with an entry of their own change their form.</summary>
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

    /// <summary>Where the object begins when it was done before.</summary>
    [Authored]
    protected WorldObjectState m_CompletedState;

    [Authored]
    protected bool m_PlayGenericCharacterSelectedVO = true;

    public event Action IsInteractionDoneAction
    {
        add { }
        remove { }
    }

    /// <summary>While anybody listens, this happens instead of a cancel.</summary>
    public event Action OnCancelOverrideAction
    {
        add { }
        remove { }
    }

    public Transform CharacterAnchor => m_CharacterAnchor;

    public Transform RotateTowardAnchor => m_RotateTowardAnchor;

    public CameraZone CameraZone => m_CameraZone;

    public Transform CompassTargetAnchor => m_CompassTargetAnchor;

    public bool CanReplayInteraction => m_CanReplayInteraction;

    public bool StartInteractionOnWithinZone => m_StartInteractionOnWithinZone;

    public bool IsInteractionDone => false;

    public bool IsInteractionAvailable => false;

    /// <summary>The score in percent that the activity left in the object's data.</summary>
    public static int TryGetPercentScore(WorldObject worldObject) => 0;

    public bool CanInteractWith(CharacterName characterName) => false;

    public bool TryChangeCharacterForm(CharacterName characterName) => false;

    public bool RequirePupInVehicle(CharacterName characterName) => m_RequirePupInVehicle;

    public void SetCameraZoneEnable(bool enable)
    {
    }

    /// <summary>The pup is there.</summary>
    public void StartInteraction()
    {
    }

    public virtual void ShowCancelButton()
    {
    }

    public virtual void HideCancelButton()
    {
    }

    public virtual Hashtable Serialize() => null;

    public virtual void Deserialize(Hashtable data)
    {
    }

    /// <summary>The player gives up, unless somebody has other plans for the cancel button.</summary>
    public void TryCancel()
    {
    }

    public virtual void Cancel()
    {
    }

    /// <summary>The activity reached its end.</summary>
    public void OnInteractionDone()
    {
    }

    /// <summary>The pup stands and looks where it should.</summary>
    protected virtual void OnCharacterReadyToStartInteraction()
    {
    }

    protected virtual void OnInteractionDoneOrCanceled()
    {
    }
}
