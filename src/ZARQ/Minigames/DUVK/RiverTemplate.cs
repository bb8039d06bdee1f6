using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Curves;
using Roded.Types;
using ZARQ.Utilities;

namespace ZARQ.Minigames.DUVK;

/// <summary>A stretch of river. It chooses its banks by chance, and a pattern of things by the difficulty.</summary>
public sealed class RiverTemplate : SceneComponent, IRowPiece
{
    [Authored, Needed]
    private Transform m_EndAnchor;

    /// <summary>The stretches that can follow this one, never itself: a copy would have on it all that already lies here.</summary>
    [Authored]
    private List<SceneObject> m_NextRiverTemplates = [];

    /// <summary>How many of it come in a row; the end doesn't count.</summary>
    [Authored]
    private MinMaxInt m_TemplatesToSpawn = new(1, 1);

    [Authored, Needed]
    private Transform m_PatternAnchor;

    [Authored, Needed]
    private RiverLayouts m_Patterns;

    [Authored, Needed]
    private Transform m_EnvironmentAnchor;

    [Authored]
    private List<SceneObject> m_RiverEnvironments = [];

    /// <summary>The middle of the river.</summary>
    [Authored, Needed]
    private BezierPath m_BezierPath;

    [Authored]
    private List<DuvkLaneTouchHandler> m_LaneTouchHandlers = [];

    private RiverPattern m_InstantiatedRiverPattern;

    public Transform EndAnchor => m_EndAnchor;

    public BezierPath BezierPath => m_BezierPath;

    /// <summary>Null on empty water.</summary>
    [AliveOrNull]
    public RiverPattern RiverPattern => m_InstantiatedRiverPattern;

    /// <summary>The model from which the banks were made.</summary>
    public SceneObject EnvironmentAsset { get; private set; }

    public int GetSpawnCount() => m_TemplatesToSpawn.GetRandomValue();

    [AliveOrNull]
    public SceneObject GetNextTemplate() => m_NextRiverTemplates.GetRandomValue(null);

    /// <param name="previous">The stretch before: its banks and pattern aren't used again.</param>
    public void Initialize(DUVKDifficultyData difficulty, RiverTemplate previous)
    {
        m_BezierPath.PreCalculatePoints();
        m_BezierPath.UpdateLength();
        LoadEnvironment(previous);
        // The first stretch has water enough to look round.
        if (Alive(previous))
        {
            LoadPattern(difficulty, previous);
        }
        m_LaneTouchHandlers.ForEach(static lane => lane.Initialize());
    }

    /// <summary>A treat falls into the water there, of the first kind that the layouts have.</summary>
    public void DropTreat(int lane, float ahead)
    {
        if (RiverPattern is { } pattern && m_Patterns.Things.Values.FirstOrDefault(static thing => thing.Role == eRiverThingRole.Treat) is { } treat)
        {
            pattern.Drop(treat, lane, ahead);
        }
    }

    public void UpdateTemplate() => RiverPattern?.UpdatePattern();

    public void Dispose()
    {
        RiverPattern?.Dispose();
        m_InstantiatedRiverPattern = null;
        m_LaneTouchHandlers.ForEach(static lane => IfAlive(lane)?.Dispose());
    }

    private void LoadPattern(DUVKDifficultyData difficulty, RiverTemplate previous)
    {
        var name = difficulty.GetDifficulty().m_DifficultyName;
        var patterns = name == difficulty.Hard.m_DifficultyName ? m_Patterns.Hard : name == difficulty.Medium.m_DifficultyName ? m_Patterns.Medium : m_Patterns.Easy;
        if (Draw(patterns, Alive(previous) ? previous.RiverPattern?.Layout : null) is { } layout)
        {
            m_InstantiatedRiverPattern = new SceneObject(nameof(RiverPattern), m_PatternAnchor).AddComponent<RiverPattern>();
            m_InstantiatedRiverPattern.Initialize(layout, m_Patterns.Things);
        }
    }

    private void LoadEnvironment(RiverTemplate previous)
    {
        EnvironmentAsset = Draw(m_RiverEnvironments, Alive(previous) && m_RiverEnvironments.Count > 1 ? previous.EnvironmentAsset : null);
        if (Alive(EnvironmentAsset))
        {
            Instantiate(EnvironmentAsset, m_EnvironmentAnchor);
        }
    }

    private static T Draw<T>(List<T> all, T butNot) where T : class => all.Where(each => !ReferenceEquals(each, butNot)).ToList().GetRandomValue(null);
}
