using Engine.Objects;
using Roded.Configurations.Filtering;
using Roded.Json;

namespace ZARQ.NPC;

/// <summary>How long the residents wait before somebody else calls, in seconds.</summary>
public sealed class NPCMissionConfiguration : FilterableConfiguration
{
    public const string FILENAME = "NPCMissionConfig";

    public override string Key => FILENAME;

    [Authored]
    public float FirstTimeWaitTimeSeconds { get; private set; } = DEFAULTS.FIRST_TIME_WAIT_TIME_SECONDS;

    [Authored]
    public float WaitTimeAfterCompleteMissionSeconds { get; private set; } = DEFAULTS.WAIT_TIME_AFTER_COMPLETE_MISSION_SECONDS;

    [Authored]
    public float WaitTimeAfterCancellingMissionSeconds { get; private set; } = DEFAULTS.WAIT_TIME_AFTER_CANCELLING_MISSION_SECONDS;

    /// <summary>After a call that nobody has answered.</summary>
    [Authored]
    public float WaitTimeAfterDeselectMissionSeconds { get; private set; } = DEFAULTS.WAIT_TIME_AFTER_DESELECT_MISSION_SECONDS;

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!Alive(file))
        {
            return;
        }
        FirstTimeWaitTimeSeconds = file.GetFloatValue(nameof(FirstTimeWaitTimeSeconds), FirstTimeWaitTimeSeconds);
        WaitTimeAfterCompleteMissionSeconds = file.GetFloatValue(nameof(WaitTimeAfterCompleteMissionSeconds), WaitTimeAfterCompleteMissionSeconds);
        WaitTimeAfterCancellingMissionSeconds = file.GetFloatValue(nameof(WaitTimeAfterCancellingMissionSeconds), WaitTimeAfterCancellingMissionSeconds);
        WaitTimeAfterDeselectMissionSeconds = file.GetFloatValue(nameof(WaitTimeAfterDeselectMissionSeconds), WaitTimeAfterDeselectMissionSeconds);
    }

    public static class DEFAULTS
    {
        public const float FIRST_TIME_WAIT_TIME_SECONDS = 30;
        public const float WAIT_TIME_AFTER_COMPLETE_MISSION_SECONDS = 60;
        public const float WAIT_TIME_AFTER_CANCELLING_MISSION_SECONDS = 30;
        public const float WAIT_TIME_AFTER_DESELECT_MISSION_SECONDS = 5;
    }
}
