using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Minigames.YOLF;

/// <summary>Hens that have left for a holiday, on a meadow before their coop.</summary>
public sealed class YOLFView : MinigameView
{
    /// <summary>Where it is saved how often the player has been through it.</summary>
    public const string YOLF_MINIGAME_COUNT = "YOLFCount";

    private const int SpawnTries = 10;
    private const float SpawnRadius = 0.15f;

    [Authored]
    private List<ChickenSpawnData> m_ChickenSpawnData = [];

    [Authored]
    private List<HayBaleSpawnData> m_HayBaleSpawnData = [];

    /// <summary>Used again by every layout.</summary>
    [Authored]
    private List<SceneObject> m_HayBales = [];

    /// <summary>The first of them are in every run.</summary>
    [Authored]
    private List<RigidBody> m_Chickens = [];

    /// <summary>No hen begins outside of these.</summary>
    [Authored]
    private List<BoxCollider> m_SpawnAreaLimits = [];

    [Authored, Needed]
    private YOLFDorvoDifficultyData m_DifficultyData;

    private readonly Collider[] m_SpawnHits = new Collider[1];
    private int m_ChickenCount;

    public YOLFDorvoDifficultyData DifficultyData => m_DifficultyData;

    /// <summary>How many there are to bring home in this run.</summary>
    public int ChickenCount => m_ChickenCount;

    public override void OnPause()
    {
        base.OnPause();
        ForEachChicken(static chicken => chicken.Pause());
    }

    public override void OnResume()
    {
        base.OnResume();
        ForEachChicken(static chicken => chicken.Resume());
    }

    /// <summary>Adds more hens to the meadow, as long as there are any left.</summary>
    public void BringMore(int count)
    {
        var zone = GetChickenSpawnCollider(eChickenZone.FAR);
        for (var last = Math.Min(m_ChickenCount + count, m_Chickens.Count); m_ChickenCount < last; m_ChickenCount++)
        {
            m_Chickens[m_ChickenCount].SceneObject.SetActive(true);
            TrySpawnChicken(m_Chickens[m_ChickenCount], zone);
        }
    }

    public void HideHayBales() => m_HayBales.ForEach(static bale => bale.SetActive(false));

    protected override void Initialize()
    {
        base.Initialize();
        m_DifficultyData.PreloadDifficulty();
        var difficulty = m_DifficultyData.GetDifficulty();
        RandomizeHayBalePositions(difficulty);
        RandomizeChickenPositions(difficulty);
        Locator.Get<CharacterService>()?.StartGame();
    }

    private static void ForEachChicken(Action<YOLFChickenController> act)
    {
        foreach (var worldObject in Locator.Get<WorldObjectService>()?.WorldObjects ?? [])
        {
            if (IfAlive(worldObject)?.GetController<YOLFChickenController>() is { } chicken)
            {
                act(chicken);
            }
        }
    }

    private HayBalePreset GetHayBalePreset(eHayBalePlacement placement)
        => (m_HayBaleSpawnData.Find(layout => layout.m_HayBalePlacement == placement).m_HayBalePresets ?? []).GetRandomValue(default);

    private BoxCollider GetChickenSpawnCollider(eChickenZone zone) => m_ChickenSpawnData.Find(data => data.m_ChickenZone == zone).m_SpawnZone;

    private void RandomizeHayBalePositions(YOLFDorvoDifficultyData.DifficultySetting difficulty)
    {
        if (GetHayBalePreset(difficulty.m_HayBalePlacement).m_PresetPositions is not { } places)
        {
            return;
        }
        for (var i = 0; i < places.Count && i < m_HayBales.Count; i++)
        {
            m_HayBales[i].SetActive(true);
            m_HayBales[i].Transform.SetPose(places[i].Position, places[i].Rotation);
        }
    }

    private void RandomizeChickenPositions(YOLFDorvoDifficultyData.DifficultySetting difficulty)
    {
        m_ChickenCount = Math.Min(difficulty.m_ChickenCounts.GetRandomValue(0), m_Chickens.Count);
        var zones = difficulty.m_ChickenSpawnZones;
        if (zones.Count == 0)
        {
            return;
        }
        var perZone = Math.Max(m_ChickenCount / zones.Count, 1);
        for (var i = 0; i < m_ChickenCount; i++)
        {
            // Hens that are left over are spread over the zones again, as all of them are needed.
            var zone = zones[i / perZone % zones.Count];
            m_Chickens[i].SceneObject.SetActive(true);
            TrySpawnChicken(m_Chickens[i], GetChickenSpawnCollider(zone));
        }
    }

    private void TrySpawnChicken(RigidBody chicken, BoxCollider zone)
    {
        var (low, high) = (zone.Bounds.Min, zone.Bounds.Max);
        var place = Vector3.Zero;
        for (var tries = 0; tries < SpawnTries; tries++)
        {
            place = new Vector3(SharedRandom.Range(low.X, high.X), 0, SharedRandom.Range(low.Z, high.Z));
            if (Queries.OverlapSphere(place, SpawnRadius, m_SpawnHits, LayerConstants.LayerMasks.COLLISION_DETECTION) == 0)
            {
                break;
            }
        }
        m_SpawnHits[0] = null;
        chicken.MovePosition(ClampChickenInSpawnLimits(place));
    }

    private Vector3 ClampChickenInSpawnLimits(Vector3 place)
    {
        var (nearest, shortest) = (Transform.Position, float.PositiveInfinity);
        foreach (var limit in m_SpawnAreaLimits)
        {
            var inside = limit.ClosestPoint(place);
            var distance = (inside - place).LengthSquared;
            if (distance < shortest)
            {
                (nearest, shortest) = (inside, distance);
            }
        }
        return nearest;
    }

    [Serializable]
    public struct ChickenSpawnData
    {
        public eChickenZone m_ChickenZone;
        public BoxCollider m_SpawnZone;
    }

    [Serializable]
    public struct HayBaleSpawnData
    {
        public eHayBalePlacement m_HayBalePlacement;

        /// <summary>Each game takes another preset.</summary>
        public List<HayBalePreset> m_HayBalePresets;
    }

    [Serializable]
    public struct HayBalePreset
    {
        public List<Transform> m_PresetPositions;
    }
}
