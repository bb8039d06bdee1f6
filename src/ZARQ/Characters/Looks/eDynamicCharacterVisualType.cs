using Roded.Types;

namespace ZARQ.Characters;

/// <summary>The parts that a pup has only now and then.</summary>
public sealed class eDynamicCharacterVisualType : TypeSafeEnum
{
    public static readonly eDynamicCharacterVisualType NONE = new();
    public static readonly eDynamicCharacterVisualType PUP_FEET = new();
    public static readonly eDynamicCharacterVisualType PUP_BACK = new();
    public static readonly eDynamicCharacterVisualType PUP_BASE = new();
    public static readonly eDynamicCharacterVisualType PUP_BREATH = new();

    private eDynamicCharacterVisualType()
    {
    }

    public static implicit operator eDynamicCharacterVisualType(string value) => CastedImplicitOperator<eDynamicCharacterVisualType>(value);

    public static implicit operator string(eDynamicCharacterVisualType visualType) => visualType?.Value;
}
