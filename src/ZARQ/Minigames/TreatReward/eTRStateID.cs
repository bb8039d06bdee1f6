using Roded.Types;

namespace ZARQ.Minigames.TreatReward;

/// <summary>How a treat comes to its end.</summary>
public sealed class eTRStateID : TypeSafeEnum
{
    /// <summary>The treat comes down to the pup.</summary>
    public static readonly eTRStateID INTRO = new();

    /// <summary>The pup eats: each tap is a bite.</summary>
    public static readonly eTRStateID EATING = new();

    public static readonly eTRStateID OUTRO = new();

    private eTRStateID()
    {
    }

    public static implicit operator string(eTRStateID id) => id?.Value;

    public static implicit operator eTRStateID(string value) => CastedImplicitOperator<eTRStateID>(value);
}
