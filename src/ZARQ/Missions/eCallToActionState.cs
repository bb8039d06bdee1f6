using Roded.Types;

namespace ZARQ.Missions;

/// <summary>How far a call of Kestan's is.</summary>
public sealed class eCallToActionState : TypeSafeEnum
{
    public static readonly eCallToActionState PAUSED = new();
    public static readonly eCallToActionState AWAITING_CALL = new();

    /// <summary>His face pops up over the pup.</summary>
    public static readonly eCallToActionState INCOMING_CALL = new();

    /// <summary>The button flies to the edge of the screen.</summary>
    public static readonly eCallToActionState DOCKING = new();

    public static readonly eCallToActionState DOCKED = new();
    public static readonly eCallToActionState ACCEPTED_MISSION = new();

    /// <summary>The pup is home again, and he thanks it.</summary>
    public static readonly eCallToActionState MISSION_PAYOFF = new();

    private eCallToActionState()
    {
    }

    public static implicit operator string(eCallToActionState state) => state?.Value;

    public static implicit operator eCallToActionState(string value) => CastedImplicitOperator<eCallToActionState>(value);
}

public static class eCallToActionStateExtensions
{
    /// <summary>Whether the call can be paused in this state.</summary>
    public static bool CanGoToPauseState(string state)
        => state == eCallToActionState.AWAITING_CALL.Value || state == eCallToActionState.INCOMING_CALL.Value || state == eCallToActionState.DOCKING.Value || state == eCallToActionState.DOCKED.Value;
}
