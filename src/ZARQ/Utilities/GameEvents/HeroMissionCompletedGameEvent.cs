/*
 * Reports success and failure alike, so handlers must read MissionCompleted before they count a
 * mission as done.
 */
namespace ZARQ.Utilities;

/// <summary>A mission has ended, well or not.</summary>
public sealed class HeroMissionCompletedGameEvent : BaseGameEvent
{
    private HeroMissionCompletedGameEvent()
    {
    }

    public bool MissionCompleted { get; private init; }

    public string MissionCompletedDetails { get; private init; }

    /// <summary>
    /// The details go on unchanged, whatever the result, and may be null.
    /// </summary>
    public static void SendEvent(bool missionCompleted, string missionCompletedDetails)
        => GameEventDispatcher.DispatchEvent(new HeroMissionCompletedGameEvent { MissionCompleted = missionCompleted, MissionCompletedDetails = missionCompletedDetails });
}
