using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Debugging;
using Roded.Patterns.Pooling;
using ZARQ.Utilities;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Brings the whales in, moves them away from obstacles, and lets them leave.</summary>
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

    // One whale is washed, one is just leaving or a guest, and another one too.
    private const int WHALE_PER_SIZE_IN_POOL_COUNT = 3;
    private const int GUESTS_PER_SIZE = 2;
    private const string ComesSound = "ZARQ_GRIQ_DirtyWhaleIN";
    private const string GoesSound = "ZARQ_GRIQ_CleanWhaleOUT";

    [Authored, Needed]
    private SceneObjectPool m_SmallWhalePool;

    [Authored, Needed]
    private SceneObjectPool m_MediumWhalePool;

    [Authored, Needed]
    private SceneObjectPool m_BigWhalePool;

    /// <summary>The place of the whale that the player washes.</summary>
    [Authored, Needed]
    private Transform m_CurrentWhaleAnchor;

    /// <summary>The place of a whale that washes itself.</summary>
    [Authored, Needed]
    private Transform m_AutoCompleteAnchor;

    [Authored, Needed]
    private TimelinePlayer m_AutoCompleteTimeline;

    /// <summary>Said when all others come back for the last bath.</summary>
    [Authored]
    private string m_GuestsVO = "";

    /// <summary>Out of the way, and back.</summary>
    [Authored, Needed]
    private TimelinePlayer m_ObstacleIncomingTimeline;

    /// <inheritdoc cref="m_ObstacleIncomingTimeline"/>
    [Authored, Needed]
    private TimelinePlayer m_ObstaclePassedTimeline;

    private readonly Dictionary<GRIQWhale.eWhaleSize, SceneObjectPool> m_WhalePools = [];
    private readonly List<SceneObject> m_Visitors = [];
    private readonly WhaleGuests m_Guests;
    private GRIQMinigameContext m_GRIQMinigameContext;
    private GRIQWhale m_CurrentWhale;
    private GRIQWhale m_LastWhale;
    private WhaleBobblingData m_CurrentWhaleBobblingData;
    private eWhaleLaneStatus m_WhaleLaneStatus = eWhaleLaneStatus.NORMAL;
    private Action m_OnTransitionInDoneAction;
    private Action m_OnTransitionOutDoneAction;
    private Action m_OnAutoCompleteSequenceDone;

    [AliveOrNull]
    public GRIQWhale CurrentWhale => IfAlive(m_CurrentWhale);

    public eWhaleLaneStatus WhaleLaneStatus => m_WhaleLaneStatus;

    public WhaleSpawnController() => m_Guests = new WhaleGuests(whale => ReleaseWhale(ref whale));

    public void Initialize(GRIQMinigameContext context)
    {
        m_GRIQMinigameContext = context;
        m_WhalePools[GRIQWhale.eWhaleSize.SMALL] = m_SmallWhalePool;
        m_WhalePools[GRIQWhale.eWhaleSize.MEDIUM] = m_MediumWhalePool;
        m_WhalePools[GRIQWhale.eWhaleSize.BIG] = m_BigWhalePool;
        foreach (var pool in m_WhalePools.Values)
        {
            pool.Prepare(WHALE_PER_SIZE_IN_POOL_COUNT, static whale => whale.GetComponent<GRIQWhale>().Initialize());
        }
    }

    public void ManualUpdate(float deltaTime)
    {
        CurrentWhale?.ManualUpdate(deltaTime);
        m_Guests.Update(deltaTime);
    }

    public void ShowWhale(Action onDone)
    {
        if (Alive(m_CurrentWhale))
        {
            Report("WhaleSpawnController.ShowWhale called but m_CurrentWhale is already assigned");
            return;
        }
        var size = SelectRandomWhaleSize();
        m_CurrentWhale = GetWhale(size);
        if (!Alive(m_CurrentWhale))
        {
            Report($"WhaleSpawnController.GetWhale({size}) returned null");
            return;
        }
        m_OnTransitionInDoneAction = onDone;
        m_CurrentWhaleBobblingData = m_GRIQMinigameContext.Difficulty.m_WhaleBobblingData;
        m_CurrentWhaleBobblingData.m_MinXSpeed *= m_GRIQMinigameContext.Hurry;
        m_CurrentWhaleBobblingData.m_MinYSpeed *= m_GRIQMinigameContext.Hurry;
        m_CurrentWhale.ChangeLooks(m_Visitors);
        m_CurrentWhale.SpawnSpots();
        m_CurrentWhale.Transform.SetParent(m_CurrentWhaleAnchor, keepWorldPose: false);
        m_CurrentWhale.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        m_CurrentWhale.PlayTransitionIn(() =>
        {
            RaiseOnce(ref m_OnTransitionInDoneAction);
            CurrentWhale?.StartBobbling(m_CurrentWhaleBobblingData);
        });
        AudioManager.Existing?.PlaySFX(ComesSound);
        if (m_GRIQMinigameContext.IsLastWhale && !m_Guests.HaveCome)
        {
            var others = m_WhalePools.Keys.Where(other => other != size).SelectMany(other => Enumerable.Range(0, GUESTS_PER_SIZE).Select(_ => GetWhale(other)));
            m_Guests.Come(others.Where(Alive).ToList(), Transform);
            VOController.PlayVoiceOver(m_GuestsVO);
        }
    }

    public void HideWhale(Action onDone)
    {
        if (!Alive(m_CurrentWhale))
        {
            Report("WhaleSpawnController.HideWhale called but m_CurrentWhale is null");
            return;
        }
        m_OnTransitionOutDoneAction = onDone;
        (m_LastWhale, m_CurrentWhale) = (m_CurrentWhale, null);
        m_LastWhale.PlayTransitionOut(() =>
        {
            ReleaseWhale(ref m_LastWhale);
            RaiseOnce(ref m_OnTransitionOutDoneAction);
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
        if (m_WhaleLaneStatus is eWhaleLaneStatus.NORMAL or eWhaleLaneStatus.MOVING_TO_NORMAL)
        {
            m_ObstaclePassedTimeline.Stopped -= OnBackInLane;
            m_ObstaclePassedTimeline.Stop();
            m_WhaleLaneStatus = eWhaleLaneStatus.MOVING_TO_SAFE;
            m_ObstacleIncomingTimeline.Stopped += OnSafe;
            m_ObstacleIncomingTimeline.Play(m_ObstacleIncomingTimeline.Asset);
        }
    }

    public void OnObstaclePassed()
    {
        if (m_WhaleLaneStatus is eWhaleLaneStatus.MOVING_TO_SAFE or eWhaleLaneStatus.SAFE)
        {
            m_ObstacleIncomingTimeline.Stopped -= OnSafe;
            m_ObstacleIncomingTimeline.Stop();
            m_WhaleLaneStatus = eWhaleLaneStatus.MOVING_TO_NORMAL;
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
        (m_OnTransitionInDoneAction, m_OnTransitionOutDoneAction, m_OnAutoCompleteSequenceDone) = (null, null, null);
    }

    protected override void OnDestroyed() => Dispose();

    // Only developers hear of it, as such a mistake is one of the scene.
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
        RaiseOnce(ref m_OnAutoCompleteSequenceDone);
    }

    // Cleared before the call, as the callback may set the next one.
    private static void RaiseOnce(ref Action callback)
    {
        var done = callback;
        callback = null;
        Guard.Raise(done);
    }

    private GRIQWhale.eWhaleSize SelectRandomWhaleSize() => m_GRIQMinigameContext.Difficulty.m_PossibleSizes.GetRandomValue(GRIQWhale.eWhaleSize.SMALL);

    [AliveOrNull]
    private GRIQWhale GetWhale(GRIQWhale.eWhaleSize size) => IfAlive(m_WhalePools[size].Get())?.GetComponent<GRIQWhale>();

    private void OnSafe(TimelinePlayer timeline) => m_WhaleLaneStatus = eWhaleLaneStatus.SAFE;

    private void OnBackInLane(TimelinePlayer timeline) => m_WhaleLaneStatus = eWhaleLaneStatus.NORMAL;
}
