using Roded.Types;

namespace ZARQ.WorldObjects;

/// <summary>Tells which loose part belongs to which broken thing.</summary>
public sealed class eRepairType : TypeSafeEnum
{
    public static readonly eRepairType PARK_BENCH = new();
    public static readonly eRepairType FIRE_HYDRANT = new();
    public static readonly eRepairType DONUT_RAMP = new();
    public static readonly eRepairType ARMOR = new();
    public static readonly eRepairType FLOATING_HOUSE = new();

    private eRepairType()
    {
    }

    public static implicit operator string(eRepairType type) => type?.Value;

    public static implicit operator eRepairType(string value) => CastedImplicitOperator<eRepairType>(value);
}
