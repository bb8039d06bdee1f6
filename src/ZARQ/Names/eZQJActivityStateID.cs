/*
 * Gives each state of a biker one shared object that converts to its text and back, with IDLE
 * standing in for missing text.
 */
using Roded.Types;

namespace ZARQ.TrailPack.Character;

/// <summary>The states of the bikers.</summary>
public sealed class eZQJActivityStateID : TypeSafeEnum
{
    public static readonly eZQJActivityStateID IDLE = new();
    public static readonly eZQJActivityStateID TRAVEL_SLOWLY = new();
    public static readonly eZQJActivityStateID SPEEDING = new();
    public static readonly eZQJActivityStateID LEAVE_RACE = new();
    public static readonly eZQJActivityStateID BREAKING = new();
    public static readonly eZQJActivityStateID LEAVE_FIXABLE_STATE = new();

    private eZQJActivityStateID()
    {
    }

    public static implicit operator string(eZQJActivityStateID state) => state?.Value;

    /// <summary>
    /// A null state becomes null text above, and that text comes back as IDLE, so null doesn't
    /// survive the round trip.
    /// </summary>
    public static implicit operator eZQJActivityStateID(string value) => string.IsNullOrEmpty(value) ? IDLE : CastedImplicitOperator<eZQJActivityStateID>(value);
}
