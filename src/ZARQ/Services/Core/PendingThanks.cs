using Roded.Saving;

namespace ZARQ.Services;

/// <summary>A mission was played, and Kestan hasn't thanked for it yet.</summary>
public static class PendingThanks
{
    public const string SaveKey = "MissionPayoffPending";

    public static bool AreDue => SaveManager.Existing?.Load(SaveKey, false) == true;
}
