using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>Keeps count of what has been done in all areas.</summary>
public sealed class SandboxInfoHandler
{
    /// <summary>How many things there are to do once, and which are done.</summary>
    public sealed class ActivityStats
    {
        public int m_TotalNonRepeatableActivities;
        public int m_CompletedNonRepeatableActivities;

        public void ResetData()
        {
        }

        public void MergeData(ActivityStats other)
        {
        }

        /// <summary>The names of what is done, each as often as it was.</summary>
        public string GetCompletedNonRepeatableActivitiesDetails() => "NONE";
    }

    /// <summary>As it was before the areas were last reset.</summary>
    public ActivityStats PreviousTotalActivityStats => new();

    public void Initialize()
    {
    }

    public void LoadSaveServiceData()
    {
    }

    public SandboxAreaInfoHandler GetAreaInfoHandler(Location location) => null;

    public void ResetRuntimeData(Location location)
    {
    }

    public void PrintInfoLog()
    {
    }

    public void Dispose()
    {
    }
}
