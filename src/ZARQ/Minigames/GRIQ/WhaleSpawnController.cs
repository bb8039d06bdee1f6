using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Debugging;
using Roded.Patterns.Pooling;
using ZARQ.Utilities;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Brings the whales in, keeps them out of the way of what drifts by, and lets them go.</summary>
public sealed class WhaleSpawnController : SceneComponent, IDisposable
{
    public enum eWhaleLaneStatus
    {
        NONE = 0,
        NORMAL = 1,
        MOVING_TO_SAFE = 2,
        SAFE = 3,
        MOVING_TO_NORMAL = 4,
    }

    private const int WHALE_PER_SIZE_IN_POOL_COUNT = 2;
    private const string ComesSound = "ZARQ_GRIQ_DirtyWhaleIN";
    private const string GoesSound = "ZARQ_GRIQ_CleanWhaleOUT";

    [Authored, Needed]
    private SceneObjectPool m_SmallWhalePool;

    [Authored, Needed]
    private SceneObjectPool m_MediumWhalePool;

    [Authored, Needed]
    private SceneObjectPool m_BigWhalePool;

    /// <summary>Where she is washed.</summary>
    [Authored, Needed]
    private Transform m_CurrentWhaleAnchor;

    /// <summary>Where she washes herself.</summary>
    [Authored, Needed]
    private Transform m_AutoCompleteAnchor;

    [Authored, Needed]
    private TimelinePlayer m_AutoCompleteTimeline;

    /// <summary>Out of the way, and back.</summary>
    [Authored, Needed]
    private TimelinePlayer m_ObstacleIncomingTimeline;

    /// <inheritdoc cref="m_ObstacleIncomingTimeline"/>
    [Authored, Needed]
    private TimelinePlayer m_ObstaclePassedTimeline;

    private readonly Dictionary<GRIQWhale.eWhaleSize, SceneObjectPool> m_WhalePools = [];
    private GRIQMinigameContext m_GRIQMinigameContext;
    private GRIQWhale m_CurrentWhale;
    private GRIQWhale m_LastWhale;
    private Action m_OnAutoCompleteSequenceDone;

    [AliveOrNull]
    public GRIQWhale CurrentWhale => IfAlive(m_CurrentWhale);

    public eWhaleLaneStatus WhaleLaneStatus { get; private set; } = eWhaleLaneStatus.NORMAL;

    public void Initialize(GRIQMinigameContext context)
    {
        m_GRIQMinigameContext = context;
        m_WhalePools[GRIQWhale.eWhaleSize.SMALL] = m_SmallWhalePool;
        m_WhalePools[GRIQWhale.eWhaleSize.MEDIUM] = m_MediumWhalePool;
        m_WhalePools[GRIQWhale.eWhaleSize.BIG] = m_BigWhalePool;
        foreach (var pool in m_WhalePools.Values)
        {
            pool.Create();
            pool.Fill(WHALE_PER_SIZE_IN_POOL_COUNT);
            var whales = pool.Get(WHALE_PER_SIZE_IN_POOL_COUNT);
            Array.ForEach(whales, static whale => whale.GetComponent<GRIQWhale>().Initialize());
            pool.Release(whales);
        }
    }

    public void ManualUpdate(float deltaTime) => CurrentWhale?.ManualUpdate(deltaTime);

    public void ShowWhale(Action onDone)
    {
        if (Alive(m_CurrentWhale))
        {
            Report("WhaleSpawnController.ShowWhale called but m_CurrentWhale is already assigned");
            return;
        }
        var sizes = m_GRIQMinigameContext.Difficulty.m_PossibleSizes;
        m_CurrentWhale = m_WhalePools[sizes.GetRandomValue(GRIQWhale.eWhaleSize.SMALL)].Get().GetComponent<GRIQWhale>();
        m_CurrentWhale.SpawnSpots();
        m_CurrentWhale.Transform.SetParent(m_CurrentWhaleAnchor, keepWorldPose: false);
        m_CurrentWhale.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        m_CurrentWhale.PlayTransitionIn(() =>
        {
            onDone?.Invoke();
            CurrentWhale?.StartBobbling(m_GRIQMinigameContext.Difficulty.m_WhaleBobblingData);
        });
        AudioManager.Existing?.PlaySFX(ComesSound);
    }

    public void HideWhale(Action onDone)
    {
        if (!Alive(m_CurrentWhale))
        {
            Report("WhaleSpawnController.HideWhale called but m_CurrentWhale is null");
            return;
        }
        (m_LastWhale, m_CurrentWhale) = (m_CurrentWhale, null);
        m_LastWhale.PlayTransitionOut(() =>
        {
            ReleaseWhale(ref m_LastWhale);
            onDone?.Invoke();
        });
        AudioManager.Existing?.PlaySFX(GoesSound);
    }

    /// <summary>She does it herself.</summary>
    public void PlayAutoCompleteSequence(Action onDone)
    {
        if (!Alive(m_CurrentWhale))
        {
            Report("WhaleSpawnController.PlayAutoCompleteSequence called but m_CurrentWhale is null");
            return;
        }
        m_OnAutoCompleteSequenceDone = onDone;
        m_CurrentWhale.Transform.SetParent(m_AutoCompleteAnchor, keepWorldPose: false);
        m_CurrentWhale.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        m_AutoCompleteTimeline.Stopped -= OnAutoCompleteStopped;
        m_AutoCompleteTimeline.Stopped += OnAutoCompleteStopped;
        m_AutoCompleteTimeline.Play(m_AutoCompleteTimeline.Asset);
        m_CurrentWhale.StopBobbling(null);
    }

    public void Disable()
    {
        ReleaseWhale(ref m_CurrentWhale);
        ReleaseWhale(ref m_LastWhale);
    }

    public void OnObstacleIncoming()
    {
        if (WhaleLaneStatus is eWhaleLaneStatus.NORMAL or eWhaleLaneStatus.MOVING_TO_NORMAL)
        {
            m_ObstaclePassedTimeline.Stopped -= OnBackInLane;
            m_ObstaclePassedTimeline.Stop();
            WhaleLaneStatus = eWhaleLaneStatus.MOVING_TO_SAFE;
            m_ObstacleIncomingTimeline.Stopped -= OnSafe;
            m_ObstacleIncomingTimeline.Stopped += OnSafe;
            m_ObstacleIncomingTimeline.Play(m_ObstacleIncomingTimeline.Asset);
        }
    }

    public void OnObstaclePassed()
    {
        if (WhaleLaneStatus is eWhaleLaneStatus.MOVING_TO_SAFE or eWhaleLaneStatus.SAFE)
        {
            m_ObstacleIncomingTimeline.Stopped -= OnSafe;
            m_ObstacleIncomingTimeline.Stop();
            WhaleLaneStatus = eWhaleLaneStatus.MOVING_TO_NORMAL;
            m_ObstaclePassedTimeline.Stopped -= OnBackInLane;
            m_ObstaclePassedTimeline.Stopped += OnBackInLane;
            m_ObstaclePassedTimeline.Play(m_ObstaclePassedTimeline.Asset);
        }
    }

    // Called by the timeline in which she washes herself.
    public void OnAutoCompleteSequenceHalfwayDone() => CurrentWhale?.AutoComplete();

    public void PlaySmallSquirt() => CurrentWhale?.PlaySmallSquirt();

    public void PlayShootFromWhaleToTamblo()
    {
        if (m_GRIQMinigameContext.GRIQTambloController.Character is { } tamblo)
        {
            CurrentWhale?.PlayShootAt(tamblo.Transform.Position + new Vector3(0, 0.5f, 0.25f));
        }
    }

    public void Dispose()
    {
        m_GRIQMinigameContext = null;
        m_WhalePools.Clear();
        (m_CurrentWhale, m_LastWhale) = (null, null);
        IfAlive(m_ObstacleIncomingTimeline)?.Stopped -= OnSafe;
        IfAlive(m_ObstaclePassedTimeline)?.Stopped -= OnBackInLane;
        IfAlive(m_AutoCompleteTimeline)?.Stopped -= OnAutoCompleteStopped;
        m_OnAutoCompleteSequenceDone = null;
    }

    protected override void OnDestroyed() => Dispose();

    // Only who makes the scene can mend it.
    private void Report(string mistake)
    {
        if (BuildInfo.IsDevelopmentBuild)
        {
            Devorni.LogError(nameof(WhaleSpawnController), mistake, this);
        }
    }

    private void ReleaseWhale(ref GRIQWhale whale)
    {
        if (Alive(whale))
        {
            whale.UnregisterAllActions();
            m_WhalePools[whale.WhaleSize].Release(whale.SceneObject);
        }
        whale = null;
    }

    private void OnAutoCompleteStopped(TimelinePlayer timeline)
    {
        timeline.Stopped -= OnAutoCompleteStopped;
        var done = m_OnAutoCompleteSequenceDone;
        m_OnAutoCompleteSequenceDone = null;
        Guard.Raise(done);
    }

    private void OnSafe(TimelinePlayer timeline) => WhaleLaneStatus = eWhaleLaneStatus.SAFE;

    private void OnBackInLane(TimelinePlayer timeline) => WhaleLaneStatus = eWhaleLaneStatus.NORMAL;
}
