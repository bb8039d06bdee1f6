using Roded.Types;

namespace ZARQ.Minigames.QELT;

/// <summary>The states of the street while Lirra looks for cows.</summary>
public sealed class eQELTGameplayInnerStateID : TypeSafeEnum
{
    /// <summary>Passes by.</summary>
    public static readonly eQELTGameplayInnerStateID IDLE = new();

    /// <summary>No cow has been found for a while: the next one in view gets a hint.</summary>
    public static readonly eQELTGameplayInnerStateID AWAITING_COW = new();

    public static readonly eQELTGameplayInnerStateID SLOWDOWN = new();

    public static readonly eQELTGameplayInnerStateID COW_TAPPED = new();

    /// <summary>All cows are found, and the triumph is about to begin.</summary>
    public static readonly eQELTGameplayInnerStateID AWAITING_OUTRO = new();

    private eQELTGameplayInnerStateID()
    {
    }

    public static implicit operator string(eQELTGameplayInnerStateID id) => id?.Value;

    public static implicit operator eQELTGameplayInnerStateID(string value) => CastedImplicitOperator<eQELTGameplayInnerStateID>(value);
}
