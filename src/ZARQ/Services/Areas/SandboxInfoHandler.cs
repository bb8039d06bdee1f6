using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Engine;
using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>Counts the activities that have been done in all areas.</summary>
public sealed class SandboxInfoHandler : IDisposable
{
    private const string RESULT_HEADER_START = "Area Infos: ";
    private const string RESULT_HEADER_END = "\n\n";
    private const int AreasInOneMessage = 4;

    private readonly Dictionary<Location, SandboxAreaInfoHandler> m_SandboxAreaInfoHandlers = new(25);
    private readonly ActivityStats m_PreviousTotalActivityStats = new();
    private bool m_HasInitialized;

    /// <summary>As it was before the areas were last reset. Good until one asks again.</summary>
    public ActivityStats PreviousTotalActivityStats
    {
        get
        {
            m_PreviousTotalActivityStats.ResetData();
            foreach (var handler in m_SandboxAreaInfoHandlers.Values)
            {
                m_PreviousTotalActivityStats.MergeData(handler.PreviousActivityStats);
            }
            return m_PreviousTotalActivityStats;
        }
    }

    public void Initialize()
    {
        m_HasInitialized = true;
        m_SandboxAreaInfoHandlers.Clear();
        foreach (var location in GameConstants.AllLocations.Where(static location => location != Location.None))
        {
            m_SandboxAreaInfoHandlers[location] = new SandboxAreaInfoHandler(location);
        }
    }

    public void LoadSaveServiceData()
    {
        foreach (var handler in m_SandboxAreaInfoHandlers.Values)
        {
            handler.LoadSaveServiceData();
        }
    }

    public SandboxAreaInfoHandler GetAreaInfoHandler(Location location) => m_SandboxAreaInfoHandlers.GetValueOrDefault(location);

    /// <summary><see cref="Location.None"/> resets all.</summary>
    public void ResetRuntimeData(Location location)
    {
        if (!m_HasInitialized)
        {
            return;
        }
        foreach (var handler in m_SandboxAreaInfoHandlers.Values.Where(handler => location == Location.None || handler.Location == location))
        {
            handler.ResetRuntimeDatas();
        }
    }

    /// <summary>For developers: logs the counts, a few areas in each message.</summary>
    public void PrintInfoLog()
    {
        foreach (var areas in m_SandboxAreaInfoHandlers.Values.Chunk(AreasInOneMessage))
        {
            EngineLog.Error(RESULT_HEADER_START + string.Concat(areas.Select(static area => area.Location + ", ")) + RESULT_HEADER_END + string.Concat(areas.Select(static area => area.GenerateInfoLog())));
        }
    }

    public void Dispose()
    {
        foreach (var handler in m_SandboxAreaInfoHandlers.Values)
        {
            handler.Dispose();
        }
        m_SandboxAreaInfoHandlers.Clear();
        m_HasInitialized = false;
        m_PreviousTotalActivityStats.ResetData();
    }

    /// <summary>How many things there are to do once, and which are done.</summary>
    public sealed class ActivityStats
    {
        private const string APPEND_SUFFIX = ", ";
        private const string NONE_ENTRY = "NONE";

        // The keys are telemetry names.
        private readonly OrderedDictionary<string, int> m_CompletedNonRepeatableActivitiesCounts = [];

        public int m_TotalNonRepeatableActivities;
        public int m_CompletedNonRepeatableActivities;

        public void ResetData()
        {
            (m_TotalNonRepeatableActivities, m_CompletedNonRepeatableActivities) = (0, 0);
            m_CompletedNonRepeatableActivitiesCounts.Clear();
        }

        public void MergeData(ActivityStats other)
        {
            m_TotalNonRepeatableActivities += other.m_TotalNonRepeatableActivities;
            m_CompletedNonRepeatableActivities += other.m_CompletedNonRepeatableActivities;
            foreach (var (name, count) in other.m_CompletedNonRepeatableActivitiesCounts)
            {
                Count(name, count);
            }
        }

        /// <summary>Adds one activity that can be done once.</summary>
        public void Add(string telemetryName, bool isCompleted)
        {
            m_TotalNonRepeatableActivities++;
            if (isCompleted)
            {
                m_CompletedNonRepeatableActivities++;
                Count(telemetryName ?? "", 1);
            }
        }

        /// <summary>The names of all completed activities, each with its count.</summary>
        public string GetCompletedNonRepeatableActivitiesDetails()
        {
            var details = new StringBuilder();
            foreach (var (name, count) in m_CompletedNonRepeatableActivitiesCounts)
            {
                details.Insert(details.Length, name + APPEND_SUFFIX, count);
            }
            return details.Length > 0 ? details.ToString() : NONE_ENTRY;
        }

        private void Count(string name, int count) => m_CompletedNonRepeatableActivitiesCounts[name] = m_CompletedNonRepeatableActivitiesCounts.GetValueOrDefault(name) + count;
    }
}
