using System.Collections;
using ZARQ.GameScene;
using ZARQ.Worlds;

namespace ZARQ.Services;

/// <summary>Remembers what was done to the things of each location, and lets time undo it.</summary>
public sealed class SandboxSaveService : SerializedService
{
    public const string SAVE_FILENAME_FORMAT = "{0}Save.dat";
    public const string LOCAL_SAVE_FILENAME_FORMAT = "{0}Save";
    public const string LOCAL_SAVE_FOLDER_NAME = "LocalSaveDatas";
    public const string LAST_NIGHTLY_RESET_TIME_KEY = "SandboxLastNightlyResetTime";
    public const string RESET_TIME_CONFIG_KEY = "SandboxAreaResetTimeInMinutes";
    public const string RESET_TREAT_COLLECTED_RATIO_KEY = "SandboxAreaResetTreatCollectedRatioZeroToOne";
    public const int DEFAULT_RESET_TIME_IN_MINUTES = 10;
    public const float DEFAULT_RESET_TREAT_COLLECTED_RATIO = 0.2f;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Save;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.Save;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.Save;

    public SandboxInfoHandler SandboxInfoHandler { get; } = new();

    public void StartGame()
    {
    }

    /// <summary>Keeps an object's values, by its <see cref="SceneInstanceID"/>, in place of its earlier ones.</summary>
    public void AddSaveData(string id, Location location, Hashtable data)
    {
    }

    /// <summary>Null when nothing is known.</summary>
    public Hashtable GetSaveData(string id, Location location) => null;

    public void ResetInstanceID(string id, Location location)
    {
    }

    /// <summary><see cref="Location.None"/> resets everything.</summary>
    public void ResetWorldState(Location location, bool isTriggeredByFtux)
    {
    }

    /// <summary>Resets what is due, and says whether anything was.</summary>
    public bool TryResetWorldState(bool tryFullReset) => false;

    /// <summary>Puts the town into the state that ships with the game, for learning to play.</summary>
    public void ReadInternalOverrideData()
    {
    }

    public void EraseAllData()
    {
    }

    public void EraseData(Location location)
    {
    }

    public void WriteToDisk()
    {
    }
}
