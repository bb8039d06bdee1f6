using System;
using Engine.Content;

namespace ZARQ.Racing;

/// <summary>
/// One row of a way, in metres and degrees: <c>["ahead", length, rise, to the right]</c>, <c>["left", angle, radius, rise]</c>,
/// <c>["right", angle, radius, rise]</c> or <c>["loop", radius, to the right]</c>.
/// </summary>
[Serializable]
[ContentRow(nameof(Does), nameof(A), nameof(B), nameof(C))]
public struct TrackStretch
{
    public string Does;
    public float A;
    public float B;
    public float C;
}
