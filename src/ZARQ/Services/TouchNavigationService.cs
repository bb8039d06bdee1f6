using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.WorldObjects;

namespace ZARQ.Services;

public enum eMovementType
{
    NONE = 0,
    TAP = 1,
    HOLD = 2,
}

/// <summary>Sends the pup where the player touches the world: to a tapped place, or after a finger that stays.</summary>
public class TouchNavigationService : SerializedService, ITouchable, ICharacterNotification
{
    public const float TAP_MAX_HOLD_TIME_INTERVAL = 0.35f;

    /// <summary>How far the finger of a tap may move, as a part of the screen's width.</summary>
    public const float TAP_MAX_FINGER_MOVE_SCREEN_WIDTH_RATIO = 0.1f;

    public const float VISUAL_RAYCAST_OFFSET = 0.25f;
    public const float INVALID_DESTINATION_SPHERE_CAST_RADIUS = 3;
    public const string SANDBOX_CAMERA = "GameplayCamera";

    public static readonly Vector3 PUP_ON_FOOT_CURSOR_SCALE = new(0.66f, 0.66f, 0.66f);

    [Authored]
    protected Transform m_TapMoveVisual;

    [Authored]
    protected Transform m_HoldMoveVisual;

    [Authored]
    protected Transform m_InteractionVisual;

    /// <summary>Covers all that one can see: a touch has to hit it.</summary>
    [Authored]
    protected BoxCollider m_Collider;

    [Authored]
    protected CharacterUIDefinition m_CharacterUIDefinition;

    /// <summary>The first one has the pup's colour.</summary>
    [Authored]
    protected List<MeshRenderer> m_MarkerMeshRenderers = [];

    /// <summary>Nobody is sent there in place of somewhere else.</summary>
    [Authored]
    protected List<Collider> m_OutOfBoundsColliders = [];

    [Authored]
    protected SceneObject m_DebugTouchTarget;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.TouchNavigation;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.TouchNavigation;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.TouchNavigation;

    public bool IsNavigationEnabled { get; set; } = true;

    /// <summary>What the last touch was aimed at.</summary>
    public List<WorldObjectCastReceiver> TouchActiveReceivers { get; } = [];

    /// <summary>Of things that wait for a touch, only those above answer the pup.</summary>
    public bool CheckActiveReceivers => false;

    public List<Collider> OutOfBoundsCollider => m_OutOfBoundsColliders;

    public bool OnTouchBegan(TouchEvent touch) => false;

    public void OnTouchMoved(TouchEvent touch)
    {
    }

    public void OnTouchEnded(TouchEvent touch)
    {
    }

    /// <summary>The finger touched these, too.</summary>
    public void OnReceiverNavTouched(WorldObjectCastReceiver[] receivers)
    {
    }

    /// <summary>The pup is sent to these and no others.</summary>
    public void OnReceiverTapped(WorldObjectCastReceiver[] receivers)
    {
    }

    /// <summary>What the pup was sent to has begun.</summary>
    public void OnReceiverTriggered()
    {
    }

    public void UpdateDestinationVisual(bool isMoving, bool newTouch, Vector3 destination, bool isInteraction)
    {
    }

    /// <summary>A place near one that can't be reached; no point when there is none.</summary>
    public Vector3 ProcessInvalidDestination(Vector3 invalidDestination, Vector3 currentPosition) => Vector3.NoPoint;

    public void SetDestinationVisualSize()
    {
    }

    public void SetCharacterMarker(CharacterName characterName)
    {
    }

    public void OnCurrentCharacterChanged(Character newCurrentCharacter)
    {
    }
}
