using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.PatternGeneration;
using ZARQ.Racing;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A piece of a track that is laid while the vehicle drives. It fills its lanes, and notices when something was left in them.</summary>
public sealed class DynamicTrackSpawnController : CameraSpawnObjectController
{
    /// <summary>After so many seconds without a collected thing, the notes begin again with the first.</summary>
    public const float SFX_RESET_TIMER = 3;

    [Authored]
    private string m_OffTrackStateID = "OffTrackState";

    /// <summary>While the vehicle is on it.</summary>
    [Authored]
    private string m_OnTrackStateID = "OnTrackState";

    [Authored, Needed]
    private TrackPieceComponent m_TrackPiece;

    /// <summary>Whether its lanes are filled.</summary>
    [Authored]
    private bool m_SpawnPattern;

    /// <summary>A better thing for players who have missed many.</summary>
    [Authored]
    private SceneObject m_GoldenCollectible;

    [Authored]
    private Transform m_PatternTransform;

    /// <summary>Lanes and rows.</summary>
    [Authored]
    private Vector2Int m_GridSize = new(3, 9);

    /// <summary>Metres from lane to lane and from row to row.</summary>
    [Authored]
    private Vector2 m_TileSize = new(-2.2f, -2);

    private readonly List<ObjectData> m_CachedSpawnedObjects = [];
    private readonly ManualUpdateTimer m_ResetCollectibleSFX = new(SFX_RESET_TIMER);
    private WorldObjectDynamicTrackController m_DynamicTrackController;
    private bool m_CollectibleAvailable;
    private bool m_CollectibleCollected;
    private string m_LastState;

    public DynamicTrackSpawnController() => Run(m_ResetCollectibleSFX, OnTimerDone);

    public TrackPieceComponent TrackPiece => m_TrackPiece;

    [AliveOrNull]
    public WorldObjectDynamicTrackController DynamicTrackController
    {
        get => IfAlive(m_DynamicTrackController);
        set
        {
            m_DynamicTrackController = value;
            if (Alive(value))
            {
                OnTrackControllerSet();
            }
        }
    }

    [AliveOrNull]
    private CollectibleSlideMinigameSettings Settings => DynamicTrackController?.MinigameSettings as CollectibleSlideMinigameSettings;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_ResetCollectibleSFX.Start(SFX_RESET_TIMER);
    }

    /// <summary>Drops something golden onto this piece.</summary>
    public void SpawnGoldenCollectibles()
    {
        if (Alive(m_GoldenCollectible))
        {
            OnLaneObjectInstantiated(Instantiate(m_GoldenCollectible, m_PatternTransform));
        }
    }

    protected override void OnStateBegin(string state)
    {
        base.OnStateBegin(state);
        var isLeft = m_LastState == m_OnTrackStateID && state != m_OnTrackStateID;
        m_LastState = state;
        m_InstantiationCompleted |= state == m_OnTrackStateID || state == m_OffTrackStateID;
        if (isLeft && m_InstantiationCompleted && m_CollectibleAvailable && !m_CollectibleCollected && Settings is { } settings)
        {
            settings.MissedSegmentCount++;
            CheckForMissedSegments(settings);
        }
    }

    private void OnTrackControllerSet()
    {
        if (m_SpawnPattern && m_DynamicTrackController.DeterministicPatternGenerator is { } arranged)
        {
            arranged.GeneratePattern(ePatternDifficulty.SUPER_EASY, m_TrackPiece, m_CachedSpawnedObjects);
            m_CachedSpawnedObjects.ForEach(one => OnLaneObjectInstantiated(one.Object));
            m_CachedSpawnedObjects.Clear();
        }
        else if (m_SpawnPattern && m_DynamicTrackController.PatternGenerator is { } puzzle)
        {
            (puzzle.GridSize, puzzle.TileSize) = (m_GridSize, m_TileSize);
            puzzle.GeneratePattern(m_PatternTransform, OnLaneObjectInstantiated);
        }
        OnSetupDone();
    }

    private void OnLaneObjectInstantiated(SceneObject thing)
    {
        foreach (var laneObject in thing.GetComponentsInChildren<LaneObjectController>())
        {
            laneObject.MovementHandler = m_DynamicTrackController.MovementHandler;
            if (laneObject.CounterBehaviour is { } counter)
            {
                m_CollectibleAvailable = true;
                counter.OnCollected += OnCollectibleCollected;
            }
        }
    }

    private void OnCollectibleCollected(BaseCollectibleToUIBehaviour counter)
    {
        counter.OnCollected -= OnCollectibleCollected;
        m_CollectibleCollected = true;
        if (Settings is { } settings)
        {
            settings.MissedSegmentCount = 0;
            settings.PlayCollectionSFXByIndex();
            m_ResetCollectibleSFX.Start(SFX_RESET_TIMER);
        }
    }

    private void OnTimerDone() => Settings?.ResetSFXIndex();

    // On the newest piece, which nobody has reached yet.
    private void CheckForMissedSegments(CollectibleSlideMinigameSettings settings)
    {
        var pieces = m_DynamicTrackController.SpawningBehaviour?.SpawnedObjects;
        for (var i = settings.MissedTreatsHelpThresholdReached ? (pieces?.Count ?? 0) - 1 : 0; i > 0; i--)
        {
            if (pieces[i].CameraSpawnObjectController is DynamicTrackSpawnController { m_SpawnPattern: true } piece && Alive(piece))
            {
                piece.SpawnGoldenCollectibles();
                settings.MissedSegmentCount = 0;
                return;
            }
        }
    }
}
