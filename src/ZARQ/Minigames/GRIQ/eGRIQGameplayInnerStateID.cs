using Roded.Types;

namespace ZARQ.Minigames.GRIQ;

/// <summary>The steps of one whale's visit, from its arrival to its departure.</summary>
public sealed class eGRIQGameplayInnerStateID : TypeSafeEnum
{
    public static readonly eGRIQGameplayInnerStateID GAMEPLAY_READY = new();

    /// <summary>She comes.</summary>
    public static readonly eGRIQGameplayInnerStateID WHALE_INTRO = new();

    public static readonly eGRIQGameplayInnerStateID WASH_GAMEPLAY = new();

    /// <summary>She is glad, and leaves.</summary>
    public static readonly eGRIQGameplayInnerStateID WHALE_PAYOFF = new();

    /// <summary>She washes herself.</summary>
    public static readonly eGRIQGameplayInnerStateID WHALE_AUTO_COMPLETE = new();

    public static readonly eGRIQGameplayInnerStateID WHALE_WASH_DONE = new();

    private eGRIQGameplayInnerStateID()
    {
    }

    public static implicit operator string(eGRIQGameplayInnerStateID id) => id?.Value;

    public static implicit operator eGRIQGameplayInnerStateID(string value) => CastedImplicitOperator<eGRIQGameplayInnerStateID>(value);
}
