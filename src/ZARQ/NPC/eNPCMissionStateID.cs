using Roded.Types;

namespace ZARQ.NPC;

/// <summary>How far the errand of a resident is, from the first wave to the thanks.</summary>
public sealed class eNPCMissionStateID : TypeSafeEnum
{
    public static readonly eNPCMissionStateID IDLE = new();
    public static readonly eNPCMissionStateID CALLING = new();
    public static readonly eNPCMissionStateID TRACKING = new();
    public static readonly eNPCMissionStateID CANCEL_TRACKING = new();

    /// <summary>The resident explains the problem.</summary>
    public static readonly eNPCMissionStateID ACCEPT_MISSION = new();

    public static readonly eNPCMissionStateID IN_PROGRESS = new();
    public static readonly eNPCMissionStateID CANCEL_IN_PROGRESS = new();
    public static readonly eNPCMissionStateID COMPLETE_SEARCH = new();

    private eNPCMissionStateID()
    {
    }

    public static implicit operator string(eNPCMissionStateID state) => state?.Value;

    public static implicit operator eNPCMissionStateID(string value) => CastedImplicitOperator<eNPCMissionStateID>(value);

    public static bool IsMissionCalling(string state) => state == CALLING.Value;

    public static bool IsMissionAccepted(string state) => state != IDLE.Value && state != CALLING.Value;

    public static bool IsMissionBriefedByNPC(string state) => state == IN_PROGRESS.Value || state == CANCEL_IN_PROGRESS.Value || state == COMPLETE_SEARCH.Value;

    public static bool IsMissionGoalFound(string state) => state == COMPLETE_SEARCH.Value;
}
