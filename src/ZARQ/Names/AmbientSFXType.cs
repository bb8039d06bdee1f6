/*
 * Gives each background sound one shared object that converts to its text and back without a cast,
 * so typed code and plain strings can be mixed. The private constructor keeps other classes from
 * adding values. The fields pass no text of their own, so it comes from the Value of TypeSafeEnum.
 */
using Roded.Types;

/// <summary>The background sounds of a place.</summary>
public sealed class AmbientSFXType : TypeSafeEnum
{
    public static readonly AmbientSFXType NONE = new();
    public static readonly AmbientSFXType SANDBOX_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType BEACH_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType SHIP_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType TOLBOSMOUNTAIN_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType SAUR_VALE_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType WATERFALL_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType SWAMP_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType BRUMBO_PUP_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType MOTO_CANYON_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType WENDROS_JUNGLE_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType AQUENNE_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType KNIGHTS_LOOP_AMBIENCE = new();
    public static readonly AmbientSFXType JetsLoopAmbience = new();

    private AmbientSFXType()
    {
    }

    public static implicit operator string(AmbientSFXType type) => type?.Value;

    /// <summary>
    /// Null and empty text go on to CastedImplicitOperator as they are, with no fallback to NONE at
    /// this point.
    /// </summary>
    public static implicit operator AmbientSFXType(string value) => CastedImplicitOperator<AmbientSFXType>(value);
}
