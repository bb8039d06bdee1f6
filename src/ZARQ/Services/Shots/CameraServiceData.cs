using Engine.Objects;
using Roded.Types;

namespace ZARQ.Services;

/// <summary>How far ahead of a pup the town's camera looks.</summary>
public sealed class CameraServiceData : DataAsset
{
    /// <summary>How fast the offset changes: at 1 it takes a second from one side to the middle.</summary>
    public float OffsetRatioSpeed = 1;

    /// <summary>In shares of the picture.</summary>
    public MinMaxFloat MAX_SCREEN_OFFSET_X = new(-0.1f, 0.1f);
    public MinMaxFloat MAX_SCREEN_OFFSET_Y = new(-0.2f, 0.2f);
}
