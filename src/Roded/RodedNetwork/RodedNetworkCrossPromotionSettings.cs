using Engine.Objects;
using Roded.Initialization;

namespace Roded.RodedNetwork;

/// <summary>Megabytes.</summary>
public enum DeviceMemory
{
    _512_Or_Lower = 512,
    _1024_Or_Lower = 1024,
    _2048_Or_Lower = 2048,
}

public sealed class RodedNetworkCrossPromotionSettings : ModuleSettings
{
    /// <summary>Small devices have enough to do with this game.</summary>
    [Authored]
    public bool DisabledOnLowEnd { get; private set; }

    /// <summary>Devices with no more memory than this get no pictures of other games.</summary>
    [Authored]
    public DeviceMemory UnSupportedMemory { get; private set; } = DeviceMemory._512_Or_Lower;

    /// <summary>The gate that a popup asks lies where the popup is, and not below it.</summary>
    [Authored]
    public bool ShouldRequestChangeLayer { get; private set; } = true;
}
