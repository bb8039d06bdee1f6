using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Minigames.DUVK;

/// <summary>The things on a stretch of river: treats, logs, ramps, and sometimes a guest.</summary>
public sealed class RiverPattern : SceneComponent, IDisposable
{
    public const string BEAVER_DAM_KEYWORD = "BeaverDam";

    /// <summary>The cosine of the angle within which something counts as straight ahead.</summary>
    public const float IN_FRONT_MIN_DOT_VALUE = 0.95f;

    public const float IN_FRONT_MAX_DISTANCE_SQUARED = 49;
    public const float HEADING_TOWARDS_OBJECT_MAX_Z_DISTANCE = 20;

    /// <summary>Metres from one row to the next.</summary>
    public const float ROW_DISTANCE = 3;

    // In metres.
    private const float FALLS_FROM = 9;
    private const float FALL_SECONDS = 1;

    private readonly List<SceneObject> m_Treats = [];
    private readonly List<SceneObject> m_PityTreats = [];
    private readonly List<SceneObject> m_Obstacles = [];
    private readonly List<SceneObject> m_Jumps = [];
    private readonly List<SceneObject> m_BeaverDampJumpObjects = [];
    private SceneObject m_CameoContainer;

    /// <summary>The layout from which the pattern was made.</summary>
    public RiverLayout Layout { get; private set; }

    /// <summary>There is a place for a guest.</summary>
    public bool HasCameo => Alive(m_CameoContainer);

    public bool HasPityTreats => m_PityTreats.Count > 0;

    /// <summary>Puts everything in its place, and tells that it is there.</summary>
    public void Initialize(RiverLayout layout, Dictionary<string, RiverThingKind> things)
    {
        Layout = layout;
        var lanes = layout.Rows[0].Length;
        for (var row = 0; row < layout.Rows.Count; row++)
        {
            for (var lane = 0; lane < lanes; lane++)
            {
                if (things.TryGetValue(layout.Rows[^(row + 1)][lane].ToString(), out var thing))
                {
                    Place(thing, new Vector3((lane - (lanes - 1) * 0.5f) * LaneManager.LANE_DISTANCE, 0, (row + 0.5f) * ROW_DISTANCE));
                }
            }
        }
        if (Alive(layout.Cameo))
        {
            m_CameoContainer = Instantiate(layout.Cameo, Transform);
        }
        SetPityTreatsActive(false);
        SetCameoActive(false);
        m_BeaverDampJumpObjects.AddRange(m_Jumps.Where(jump => m_Obstacles.Exists(
            obstacle => obstacle.Name.Contains(BEAVER_DAM_KEYWORD, StringComparison.Ordinal) && IsObjectInFrontOfAnother(obstacle.Transform, jump.Transform))));
        RiverPatternGameEvent.SendEvent(RiverPatternGameEvent.eGameEventType.SPAWNED, this);
    }

    public void UpdatePattern()
    {
        if (m_BeaverDampJumpObjects.Count == 0 || Locator.Get<CharacterService>()?.CurrentCharacter is not { } pup)
        {
            return;
        }
        foreach (var jump in m_BeaverDampJumpObjects)
        {
            if (jump.Transform.Position.Z - pup.Transform.Position.Z is > 0 and <= HEADING_TOWARDS_OBJECT_MAX_Z_DISTANCE)
            {
                RiverPatternGameEvent.SendEvent(RiverPatternGameEvent.eGameEventType.HEADING_TOWARDS_BEAVER_DAM_JUMP, this);
            }
        }
    }

    /// <summary>One more treat, out of the sky, unless something is in its way.</summary>
    /// <param name="ahead">In metres from the near end.</param>
    public void Drop(RiverThingKind treat, int lane, float ahead)
    {
        var place = new Vector3(lane * LaneManager.LANE_DISTANCE, 0, ahead);
        if (m_Obstacles.Concat(m_Jumps).Concat(m_Treats).All(thing => !Alive(thing) || Vector3.Distance(thing.Transform.LocalPosition with { Y = 0 }, place) > ROW_DISTANCE / 2))
        {
            Place(treat, place);
            var dropped = m_Treats[^1].Transform;
            dropped.LocalPosition = place + Vector3.Up * FALLS_FROM;
            dropped.TweenLocalPosition(place, FALL_SECONDS).WithEase(Ease.OutBounce);
        }
    }

    public void Dispose() => RiverPatternGameEvent.SendEvent(RiverPatternGameEvent.eGameEventType.DESTROYED, this);

    public void SetCameoActive(bool isActive) => IfAlive(m_CameoContainer)?.SetActive(isActive);

    public void SetPityTreatsActive(bool isActive) => m_PityTreats.ForEach(treat => treat.SetActive(isActive));

    /// <summary>The number of treats that haven't been collected.</summary>
    public int GetActiveTreats() => m_Treats.Count(static treat => Alive(treat) && treat.ActiveSelf);

    private void Place(RiverThingKind thing, Vector3 place)
    {
        var placed = Instantiate(thing.What, Transform);
        placed.Transform.LocalPosition = place;
        (thing.Role switch
        {
            eRiverThingRole.Treat => m_Treats,
            eRiverThingRole.PityTreat => m_PityTreats,
            eRiverThingRole.Obstacle => m_Obstacles,
            _ => m_Jumps,
        }).Add(placed);
    }

    private static bool IsObjectInFrontOfAnother(Transform front, Transform behind)
    {
        var way = front.Position - behind.Position;
        return way.LengthSquared <= IN_FRONT_MAX_DISTANCE_SQUARED && Vector3.Dot(way.Normalized, behind.Forward) >= IN_FRONT_MIN_DOT_VALUE;
    }
}
