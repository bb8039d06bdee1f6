using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Physics;
using Roded.Advertising.Helpers;
using Roded.Cameras;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.Touches;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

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

    private static readonly float[] s_turns = [0, 30, -30, 60, -60];

    public static readonly Vector3 PUP_ON_FOOT_CURSOR_SCALE = new(0.66f, 0.66f, 0.66f);

    private const string COLOR_PROPERTY = "_Color";
    private const float MARKER_TILT_SPEED = 5;
    private const float FURTHEST_FROM_LAND = 5;
    private const float FROM_SHORE = 1.5f;
    private const float FURTHEST_SEA = 60;

    // Below this, in metres, is water. Across it only a way that is no more than so many times as long is worth it.
    private const float WATERS_EDGE = -0.5f;
    private const float LONGEST_WAY_ACROSS = 2.5f;

    // In metres: what is worth setting off for, and how far a finger on an obstacle reaches round it.
    private const float SHORTEST_WAY = 2.5f;
    private const float REACHED = 1.5f;
    private const float SAME_DIRECTION = 0.4f;
    private const float WIDEST_OBSTACLE = 28;
    private const float LONGEST_DETOUR = 170;

    // The pup is seen from behind, so little of the way back is in the picture: the lowest part of it leads on by so many metres.
    private const float LOWER_EDGE = 0.12f;
    private const float BEYOND_LOWER_EDGE = 8;

    // A pup that is as near to a resting finger as it can get waits until that has moved so far.
    private const float FOLLOWS_FROM = 0.6f;

    // Makes a hold of any touch.
    private const float MOVED_TOO_FAR_PENALTY = 0.7f;

    [Authored]
    private Transform m_TapMoveVisual;

    [Authored]
    private Transform m_HoldMoveVisual;

    [Authored]
    private Transform m_InteractionVisual;

    /// <summary>Lies below all that one can see: a touch has to hit it.</summary>
    [Authored]
    private BoxCollider m_Collider;

    [Authored]
    private CharacterUIDefinition m_CharacterUIDefinition;

    /// <summary>The first one has the pup's colour.</summary>
    [Authored]
    private List<MeshRenderer> m_MarkerMeshRenderers = [];

    /// <summary>Nobody is sent there in place of somewhere else.</summary>
    [Authored]
    private List<Collider> m_OutOfBoundsColliders = [];

    [Authored]
    private SceneObject m_DebugTouchTarget;

    private readonly RayHit[] m_RaycastHits = new RayHit[50];
    private readonly List<Transform> m_TapVisualGroundCastPoints = [];
    private readonly List<Transform> m_HoldVisualGroundCastPoints = [];
    private TouchableComponent m_TouchableComponent;
    private Camera m_SandboxCamera;
    private MaterialDuplicator m_MaterialDuplicator;
    private Vector3? m_Detour;
    private Vector3 m_DetourDirection;
    private Vector2 m_TouchBeginPosition;
    private Vector2 m_LastTouchedPosition;
    private float m_HoldTimeCounter;
    private bool m_HasInitialized;
    private bool m_HasCleanedUp;
    private bool m_IsNavigationEnabled = true;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.TouchNavigation;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.TouchNavigation;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.TouchNavigation;

    public bool IsNavigationEnabled
    {
        get => m_IsNavigationEnabled;
        set
        {
            m_IsNavigationEnabled = value;
            if (!value)
            {
                CancelTouches();
            }
            IfAlive(m_Collider)?.ComponentEnabled = value;
        }
    }

    /// <summary>What the last touch was aimed at.</summary>
    public List<WorldObjectCastReceiver> TouchActiveReceivers { get; } = [];

    /// <summary>Of things that wait for a touch, only those above answer the pup.</summary>
    public bool CheckActiveReceivers { get; private set; }

    public List<Collider> OutOfBoundsCollider => m_OutOfBoundsColliders;

    // Pup and finger both know what they do: a tap is short, a hold leads on.
    private bool IsTap => m_HoldTimeCounter <= TAP_MAX_HOLD_TIME_INTERVAL;

    private bool IsFingerDown => m_TouchableComponent?.TouchComponentState is TouchableComponentState.TouchBegan or TouchableComponentState.TouchMoved;

    [AliveOrNull]
    private static Character CurrentCharacter
        => Locator.Get<CharacterService>()?.CurrentCharacter is { HasInitialized: true } character ? character : null;

    public override void Initialize()
    {
        if (m_HasInitialized)
        {
            return;
        }
        m_HasInitialized = true;
        base.Initialize();
        m_TouchableComponent = new TouchableComponent(this, swallowsTouches: false);
        m_TouchableComponent.RegisterTouchComponent(TouchPriority.Lowest);
        m_TouchableComponent.TouchHandler.HandleMultipleTouch = true;
        IfAlive(m_DebugTouchTarget)?.SetActive(false);
        m_SandboxCamera = CameraManager.Instance[SANDBOX_CAMERA];
        m_TapVisualGroundCastPoints.Add(m_TapMoveVisual);
        m_HoldVisualGroundCastPoints.Add(m_HoldMoveVisual);
        m_MaterialDuplicator = Locator.Get<MaterialDuplicator>();
        if (m_MaterialDuplicator is not null)
        {
            m_MarkerMeshRenderers.ForEach(m_MaterialDuplicator.DuplicateRendererMaterials);
        }
        Locator.Get<CharacterService>()?.RegisterNotificationReceiver(this);
        UpdateDestinationVisual(false, false, Vector3.Zero, false);
    }

    public override void UpdateService(float deltaTime)
    {
        base.UpdateService(deltaTime);
        if (m_HasInitialized && IsFingerDown)
        {
            m_HoldTimeCounter += deltaTime;
            ProcessTouch(m_LastTouchedPosition, eMovementType.HOLD, false);
        }
    }

    public override void Dispose()
    {
        if (m_HasCleanedUp)
        {
            return;
        }
        (m_HasCleanedUp, m_HasInitialized) = (true, false);
        base.Dispose();
        m_TouchableComponent?.UnregisterTouchComponent();
        m_TouchableComponent = null;
        m_SandboxCamera = null;
        m_TapVisualGroundCastPoints.Clear();
        m_HoldVisualGroundCastPoints.Clear();
        TouchActiveReceivers.Clear();
        if (m_MaterialDuplicator is not null)
        {
            m_MarkerMeshRenderers.ForEach(m_MaterialDuplicator.RevertRenderer);
            m_MaterialDuplicator = null;
        }
        Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this);
    }

    public bool OnTouchBegan(TouchEvent touch)
    {
        if (!m_IsNavigationEnabled)
        {
            return false;
        }
        m_TouchBeginPosition = m_LastTouchedPosition = touch.Position;
        CheckActiveReceivers = true;
        // The pup sets off at once; what kind of touch it is shows later.
        ProcessTouch(touch.Position, eMovementType.HOLD, true);
        m_HoldTimeCounter = 0;
        return true;
    }

    public void OnTouchMoved(TouchEvent touch)
    {
        VerifyTapValidity(touch.Position);
        m_LastTouchedPosition = touch.Position;
    }

    public void OnTouchEnded(TouchEvent touch)
    {
        if (touch.Phase == TouchPhase.Canceled || CurrentCharacter is not { } character)
        {
            return;
        }
        VerifyTapValidity(touch.Position);
        CheckActiveReceivers = IsTap;
        if (IsTap)
        {
            ProcessTouch(touch.Position, eMovementType.TAP, false);
        }
        else
        {
            TouchActiveReceivers.Clear();
            character.StopMovement(false);
        }
    }

    /// <summary>The finger touched these, too.</summary>
    public void OnReceiverNavTouched(WorldObjectCastReceiver[] receivers) => TouchActiveReceivers.AddRange(receivers);

    /// <summary>The pup is sent to these and no others.</summary>
    public void OnReceiverTapped(WorldObjectCastReceiver[] receivers)
    {
        TouchActiveReceivers.Clear();
        TouchActiveReceivers.AddRange(receivers);
        CheckActiveReceivers = true;
    }

    /// <summary>What the pup was sent to has begun.</summary>
    public void OnReceiverTriggered()
    {
        TouchActiveReceivers.Clear();
        CheckActiveReceivers = true;
        CancelTouches();
    }

    public void UpdateDestinationVisual(bool isMoving, bool newTouch, Vector3 destination, bool isInteraction)
    {
        if (isMoving)
        {
            m_TapMoveVisual.Position = m_HoldMoveVisual.Position = m_InteractionVisual.Position = destination;
        }
        ShowTapVisual(isMoving && IsTap && !IsFingerDown && !isInteraction, newTouch);
        var isHeld = isMoving && !isInteraction && (!IsTap || IsFingerDown);
        m_HoldMoveVisual.SceneObject.SetActive(isHeld);
        if (isHeld)
        {
            LayOnGround(m_HoldMoveVisual, m_HoldVisualGroundCastPoints, false);
        }
        m_InteractionVisual.SceneObject.SetActive(isInteraction);
    }

    /// <summary>A place near one that can't be reached; no point when there is none.</summary>
    public Vector3 ProcessInvalidDestination(Vector3 invalidDestination, Vector3 currentPosition)
    {
        var way = currentPosition - invalidDestination;
        var direction = way.Normalized;
        var start = invalidDestination - direction * INVALID_DESTINATION_SPHERE_CAST_RADIUS;
        var count = Queries.SphereCast(new Ray(start, direction), INVALID_DESTINATION_SPHERE_CAST_RADIUS, m_RaycastHits, way.Length * 2, LayerConstants.LayerMasks.TERRAIN);
        var place = count == 0 ? Vector3Extensions.NaN : RaycastHelper.GetClosestRaycastHit(m_RaycastHits, count, start, m_OutOfBoundsColliders).Point;
        Array.Clear(m_RaycastHits, 0, count);
        return place;
    }

    public void SetDestinationVisualSize()
    {
        var size = CurrentCharacter is { IsOnFoot: true } ? PUP_ON_FOOT_CURSOR_SCALE : Vector3.One;
        m_TapMoveVisual.LocalScale = m_HoldMoveVisual.LocalScale = m_InteractionVisual.LocalScale = size;
    }

    public void SetCharacterMarker(CharacterName characterName)
    {
        // Magenta means that the pup has no colour.
        if (Alive(m_CharacterUIDefinition) && m_CharacterUIDefinition.GetBaseColor(characterName) is var color && color != Color.Magenta
            && m_MarkerMeshRenderers is [{ SharedMaterials: [{ } material, ..] }, ..])
        {
            material.SetColor(COLOR_PROPERTY, color);
        }
    }

    public void OnCurrentCharacterChanged(Character newCurrentCharacter) => SetCharacterMarker(newCurrentCharacter.CharacterName);

    protected override void OnDestroyed() => Dispose();

    private void CancelTouches() => m_TouchableComponent?.TouchHandler.CancelAllTouches();

    private void VerifyTapValidity(Vector2 position)
    {
        if (IsTap && (IsTooFar(m_TouchBeginPosition) || IsTooFar(m_LastTouchedPosition)))
        {
            m_HoldTimeCounter += MOVED_TOO_FAR_PENALTY;
        }

        bool IsTooFar(Vector2 from) => Vector2.Distance(from, position) / Window.Width > TAP_MAX_FINGER_MOVE_SCREEN_WIDTH_RATIO;
    }

    private void ProcessTouch(Vector2 screenPosition, eMovementType movementType, bool isNewTouch)
    {
        if (!Alive(m_SandboxCamera) || !m_IsNavigationEnabled || CurrentCharacter is not { } character)
        {
            return;
        }
        if (AdvertisementHelper.IsAttemptingToShowAd || AdvertisementHelper.IsAdBeingDisplayed)
        {
            CancelTouches();
            return;
        }
        var ray = m_SandboxCamera.ScreenToRay(screenPosition);
        if (FindDestination(ray, character) is { } destination)
        {
            destination = LeadBeyondLowerEdge(destination, screenPosition, character.Transform.Position);
            destination = LeadRoundObstacle(destination, character, isNewTouch || movementType == eMovementType.TAP);
            character.ForceCharacterIsBusy = false;
            if (movementType == eMovementType.TAP || isNewTouch || character.CurrentStateID != eCharacterStateID.IDLE
                || Vector3.Distance(destination, character.ManualMoveDestination) > FOLLOWS_FROM)
            {
                character.TryManualMoveTo(destination, isNewTouch, movementType == eMovementType.TAP);
            }
        }
        TouchObjects(ray);
        if (movementType == eMovementType.TAP)
        {
            CancelTouches();
        }
    }

    private Vector3? FindDestination(Ray ray, Character character)
    {
        var count = Cast(ray, LayerConstants.LayerMasks.TOUCH_CAST_DETECTION | LayerConstants.LayerMasks.TERRAIN);
        if (count == 0)
        {
            return FindSeaBelow(ray) is { } sea ? KeepOnLand(sea, character) : null;
        }
        RaycastHelper.SortRaycastHits(m_RaycastHits, count);
        if (m_RaycastHits[0].Collider.SceneObject.Layer == LayerConstants.Layers.TOUCH_CAST_DETECTION)
        {
            return FindPlaceBefore(m_RaycastHits[0].Point, character.Transform.Position);
        }
        var areas = Locator.Get<SandboxAreaService>();
        for (var i = 0; i < count; i++)
        {
            if (m_RaycastHits[i].Collider.SceneObject.Layer == LayerConstants.Layers.TERRAIN && (!Alive(areas) || areas.CanNavigateTo(m_RaycastHits[i].Point)))
            {
                return KeepOnLand(m_RaycastHits[i].Point, character);
            }
        }
        return null;
    }

    // The land ends where nobody can go, the sea goes on to the horizon.
    private static Vector3? FindSeaBelow(Ray ray)
    {
        var flat = ray.Direction with { Y = 0 };
        return ray.Direction.Y < 0 ? (ray.Origin + flat * MathF.Min(ray.Origin.Y / -ray.Direction.Y, FURTHEST_SEA / flat.Length)) with { Y = 0 } : null;
    }

    // Straight on as far as nothing is in the way; what is seen stays the place to go to otherwise.
    private Vector3 LeadBeyondLowerEdge(Vector3 touched, Vector2 screenPosition, Vector3 pup)
    {
        var below = 1 - screenPosition.Y / (Window.Height * LOWER_EDGE);
        var back = m_SandboxCamera.Transform.Forward with { Y = 0 };
        if (below <= 0 || back == Vector3.Zero || !PathWorld.Nearest(touched, 1, out var seen))
        {
            return touched;
        }
        back = -back.Normalized;
        // Below a pup that flies even the edge shows only the ground under it.
        var under = MathF.Max(0, Vector3.Dot(pup - seen, back));
        var further = seen + back * (under + BEYOND_LOWER_EDGE * MathF.Sqrt(Maths.Clamp01(below)));
        return PathWorld.IsBlocked(seen, further, out var edge) && Vector3.Distance(edge, pup) > SHORTEST_WAY ? edge : further;
    }

    // Behind a house one sees only that: a finger on it, towards the camera, means its front, however long the way there is.
    private Vector3 LeadRoundObstacle(Vector3 touched, Character character, bool isNew)
    {
        var pup = character.Transform.Position;
        var way = (touched - pup) with { Y = 0 };
        // A finger that rests means the same still, and so does one that asks for the same direction while the pup is on its way round.
        if (m_Detour is { } detour && (!isNew || character.CurrentStateID == eCharacterStateID.MOVING) && Vector3.Dot(way.Normalized, m_DetourDirection) > SAME_DIRECTION)
        {
            return detour;
        }
        m_Detour = null;
        if (Vector3.Dot(way, m_SandboxCamera.Transform.Forward) < 0
            && character.GetCharacterController<NavigationController>()?.Agent is { IsOnGround: true } agent && PathWorld.Nearest(touched, FURTHEST_FROM_LAND, out _)
            && (agent.Probe(touched, out var end, out _) == PathResult.None || (Vector3.Distance(end, pup) < SHORTEST_WAY && Vector3.Distance(end, touched) > REACHED)))
        {
            (m_Detour, m_DetourDirection) = (FindPlaceBehind(way, pup, agent), way.Normalized);
        }
        return m_Detour ?? touched;
    }

    // Straight on first, then more and more aside.
    private static Vector3? FindPlaceBehind(Vector3 way, Vector3 pup, PathAgent agent)
    {
        foreach (var turn in s_turns)
        {
            var direction = Quaternion.FromEuler(0, turn, 0) * way.Normalized;
            for (var far = way.Length + 1; far <= WIDEST_OBSTACLE; far += 1.5f)
            {
                if (PathWorld.Nearest(pup + direction * far, 1, out var behind) && agent.Probe(behind, out var end, out var length) == PathResult.Complete
                    && Vector3.Distance(end, behind) < REACHED && Vector3.Distance(end, pup) > SHORTEST_WAY * 2 && length < LONGEST_DETOUR)
                {
                    return end;
                }
            }
        }
        return null;
    }

    // A touch on the sea means the shore before it, not the other side, where a way may lead round the whole town. A pup that
    // stands there already goes along the shore.
    private Vector3 KeepOnLand(Vector3 touched, Character character)
    {
        var pup = character.Transform.Position;
        if (!PathWorld.Nearest(pup, FURTHEST_FROM_LAND, out _) || !PathWorld.IsBlocked(pup, touched, out var best)
            || (PathWorld.Nearest(touched, FURTHEST_FROM_LAND, out _) && !IsFarAcrossWater(touched, character)))
        {
            return touched;
        }
        var way = touched - pup;
        // Right at the edge each way along it would end at its first bump.
        PathWorld.IsBlocked(pup, pup - way.Normalized * FROM_SHORE, out var inland);
        var gain = 0f;
        for (var turn = -75; turn <= 75; turn += 25)
        {
            PathWorld.IsBlocked(inland, inland + Quaternion.FromEuler(0, turn, 0) * way * MathF.Cos(turn * MathF.PI / 180), out var shore);
            // Only where it leads on, not a long way aside.
            var nearer = way.Length - Vector3.Distance(shore, touched);
            if (nearer > gain && nearer > Vector3.Distance(shore, pup) * 0.2f)
            {
                (best, gain) = (shore, nearer);
            }
        }
        return best;
    }

    private bool IsFarAcrossWater(Vector3 touched, Character character)
    {
        var pup = character.Transform.Position;
        var way = touched - pup;
        return character.GetCharacterController<NavigationController>()?.Agent is { IsOnGround: true } agent
            && agent.Probe(touched, out _, out var length) != PathResult.None && length > way.Length * LONGEST_WAY_ACROSS && HasWater();

        bool HasWater()
        {
            for (var far = FROM_SHORE; far < way.Length; far += FROM_SHORE)
            {
                var count = Cast(new Ray((pup + way.Normalized * far) with { Y = FURTHEST_SEA }, Vector3.Down), LayerConstants.LayerMasks.TERRAIN);
                if (count == 0 || RaycastHelper.GetClosestRaycastHit(m_RaycastHits, count).Point.Y < WATERS_EDGE)
                {
                    return true;
                }
            }
            return false;
        }
    }

    // Nobody walks into such a volume: the pup stops at the side that it comes from.
    private Vector3? FindPlaceBefore(Vector3 touched, Vector3 pup)
    {
        var count = Cast(new Ray(pup, (touched - pup).Normalized), LayerConstants.LayerMasks.TOUCH_CAST_DETECTION);
        var edge = count > 0 ? RaycastHelper.GetClosestRaycastHit(m_RaycastHits, count).Point : touched;
        count = Cast(new Ray(edge, Vector3.Down), LayerConstants.LayerMasks.TERRAIN);
        return count > 0 ? RaycastHelper.GetClosestRaycastHit(m_RaycastHits, count).Point : null;
    }

    private void TouchObjects(Ray ray)
    {
        TouchActiveReceivers.Clear();
        var count = Cast(ray, LayerConstants.LayerMasks.DEFAULT);
        for (var i = 0; i < count; i++)
        {
            if (m_RaycastHits[i].Collider.GetComponent<WorldObjectTouchReceiver>() is { } touched)
            {
                Guard.Run(touched, static touched => touched.OnNavigationTouched());
            }
        }
        Array.Clear(m_RaycastHits);
    }

    private int Cast(Ray ray, int layers) => Queries.Ray(ray, m_RaycastHits, float.PositiveInfinity, layers);

    private void ShowTapVisual(bool isShown, bool newTouch)
    {
        var visual = m_TapMoveVisual.SceneObject;
        visual.SetActive(isShown);
        if (isShown && newTouch)
        {
            visual.SetActive(false);
            visual.SetActive(true);
            LayOnGround(m_TapMoveVisual, m_TapVisualGroundCastPoints, true);
        }
    }

    private static void LayOnGround(Transform visual, List<Transform> castPoints, bool snaps)
        => FollowTerrainHelper.SnapToTerrain(null, visual, castPoints, true, snaps, false, -1, MARKER_TILT_SPEED, VISUAL_RAYCAST_OFFSET);
}
