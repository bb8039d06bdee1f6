using System;
using static ZARQ.WorldObjects.WorldObjectPickupBehaviour;

namespace ZARQ.WorldObjects;

/// <summary>The shape of a chest, and of the key that opens it.</summary>
public enum eTreasureChestType
{
    NONE = 0,
    SQUARE = 1,
    CIRCLE = 2,
    TRIANGLE = 3,
}

/// <summary>The contents of a chest.</summary>
public enum eTreasureChestRewardType
{
    NONE = 0,

    /// <summary>An animal.</summary>
    BLUBBO = 1,
    TREAT = 2,

    /// <summary>A hat.</summary>
    PIRATE = 3,
}

/// <summary>A shape, with its chest and its key.</summary>
public sealed record TreasureShape(eTreasureChestType Type, ePickupType PickupType, eWorldObjectTag Tag, string KeyVO)
{
    private static readonly TreasureShape[] s_all =
    [
        new(eTreasureChestType.CIRCLE, ePickupType.TreasureChestCircle, eWorldObjectTag.TREASURE_CHEST_CIRCLE, "ZONE_BEACH_TREASURECHEST_KEY_BLUE"),
        new(eTreasureChestType.SQUARE, ePickupType.TreasureChestSquare, eWorldObjectTag.TREASURE_CHEST_SQUARE, "ZONE_BEACH_TREASURECHEST_KEY_RED"),
        new(eTreasureChestType.TRIANGLE, ePickupType.TreasureChestTriangle, eWorldObjectTag.TREASURE_CHEST_TRIANGLE, "ZONE_BEACH_TREASURECHEST_KEY_YELLOW"),
    ];

    /// <summary>Null for none.</summary>
    public static TreasureShape Of(eTreasureChestType type) => Array.Find(s_all, shape => shape.Type == type);

    /// <inheritdoc cref="Of(eTreasureChestType)"/>
    public static TreasureShape Of(ePickupType? type) => Array.Find(s_all, shape => shape.PickupType == type);
}
