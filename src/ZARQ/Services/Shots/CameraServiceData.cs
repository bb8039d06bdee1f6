using Engine.Objects;
using Roded.Types;

namespace ZARQ.Services;

/// <summary>How far ahead of a pup the town's camera looks.</summary>
public sealed class CameraServiceData : DataAsset
{
    /// <summary>From one side to the middle in a second at 1.</summary>
    public float OffsetRatioSpeed = 1;

    /// <summary>In shares of the picture.</summary>
    public MinMaxFloat MAX_SCREEN_OFFSET_X = new(-0.1f, 0.1f);
    public MinMaxFloat MAX_SCREEN_OFFSET_Y = new(-0.2f, 0.2f);
}
