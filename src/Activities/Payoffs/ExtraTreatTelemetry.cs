using System.Globalization;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Telemetry;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Counts the treats that a pup finds during an activity, besides its reward.</summary>
public sealed class ExtraTreatTelemetryController : WorldObjectBaseController
{
    /// <summary>The data of the activity.</summary>
    [Authored]
    private WorldObjectData m_WOData;

    private int m_NumTreatsTracked;

    public override void Dispose()
    {
        StopTrackingTreats();
        base.Dispose();
    }

    public void StartTrackingTreats()
    {
        m_NumTreatsTracked = 0;
        GameEventDispatcher.AddEventHandler<TreatCollectedGameEvent>(OnTreatCollected);
    }

    public void StopTrackingTreats() => GameEventDispatcher.RemoveEventHandler<TreatCollectedGameEvent>(OnTreatCollected);

    /// <summary>Tells the activity's report.</summary>
    public void CacheExtraTreatCount(string key)
    {
        if (HasData())
        {
            m_WOData.SetCustomData(key, m_NumTreatsTracked.ToString(CultureInfo.InvariantCulture));
        }
    }

    public void ClearExtraTreatCount(string key)
    {
        if (HasData())
        {
            m_WOData.RemoveCustomData(key);
        }
    }

    private bool HasData()
    {
        if (Alive(m_WOData))
        {
            return true;
        }
        Devorni.LogError("WorldObjectData needs to be assigned for ExtraTreatTelemetryController on " + SceneObject.Name, SceneObject);
        return false;
    }

    // A treat that has only just appeared is not found yet.
    private void OnTreatCollected(TreatCollectedGameEvent collected)
    {
        if (collected.IsCollected && IfAlive(collected.TreatController) is { IsSuperTreat: false })
        {
            m_NumTreatsTracked++;
        }
    }
}

/// <summary>Begins or ends the counting of treats that are found on the way, and reports their number.</summary>
public sealed class ExtraTreatTelemetryBehaviour : WorldObjectBehavior
{
    private const string SAVE_KEY = SandboxActivitiesTracker.RUNTIME_CUSTOM_DATA_EXTRA_TREATS_EARNED;

    [Authored]
    private ExtraTreatTelemetryController m_ExtraTreatController;

    [Authored]
    private bool m_StartTracking;

    [Authored]
    private bool m_StopTracking;

    [Authored]
    private bool m_CacheTreatCount;

    [Authored]
    private bool m_ClearTreatCount;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (!Alive(m_ExtraTreatController))
        {
            Devorni.LogError("No ExtraTreatTelemetryController assigned on " + SceneObject.Name, SceneObject);
            return;
        }
        if (m_StartTracking)
        {
            m_ExtraTreatController.StartTrackingTreats();
        }
        else if (m_StopTracking)
        {
            m_ExtraTreatController.StopTrackingTreats();
        }
        if (m_CacheTreatCount)
        {
            m_ExtraTreatController.CacheExtraTreatCount(SAVE_KEY);
        }
        else if (m_ClearTreatCount)
        {
            m_ExtraTreatController.ClearExtraTreatCount(SAVE_KEY);
        }
    }
}
