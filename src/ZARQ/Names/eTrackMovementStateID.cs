/*
 * Gives each state of a pup on a track one shared object, made only here because the constructor
 * is private, with implicit conversions to and from text.
 */
using Roded.Types;

namespace ZARQ.Racing;

/// <summary>The states of a pup on a track.</summary>
public sealed class eTrackMovementStateID : TypeSafeEnum
{
    public static readonly eTrackMovementStateID NONE = new();
    public static readonly eTrackMovementStateID STOP = new();
    public static readonly eTrackMovementStateID TAP = new();
    public static readonly eTrackMovementStateID BOOST = new();
    public static readonly eTrackMovementStateID AUTOPILOT = new();
    public static readonly eTrackMovementStateID RACE_START = new();

    private eTrackMovementStateID()
    {
    }

    /// <summary>
    /// Empty text is passed on unchanged and isn't turned into NONE here.
    /// </summary>
    public static implicit operator eTrackMovementStateID(string value) => CastedImplicitOperator<eTrackMovementStateID>(value);

    public static implicit operator string(eTrackMovementStateID state) => state?.Value;
}
