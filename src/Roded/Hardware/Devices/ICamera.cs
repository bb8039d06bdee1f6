using System.Collections.Generic;
using Engine.Numbers;

namespace Roded.Hardware.Devices;

public enum CameraKind
{
    WideAngle = 1,
    Telephoto = 2,
    ColorAndDepth = 3,
    UltraWideAngle = 4,
}

/// <summary>Takes pictures of the room, not of the game.</summary>
public interface ICamera : IHardwareDevice
{
    IReadOnlyList<Vector2Int> AvailableResolutions { get; }

    string DepthCameraName { get; }

    bool IsAutoFocusPointSupported { get; }

    /// <summary>Whether the camera looks at the player.</summary>
    bool IsFrontFacing { get; }

    CameraKind Kind { get; }

    string Name { get; }
}
