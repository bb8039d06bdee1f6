using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>How high something has come between two places.</summary>
public sealed class PositionDifferenceRatioInterface : AbstractRatioInterface
{
    [Authored, Needed]
    private Transform _topAnchor;

    [Authored, Needed]
    private Transform _bottomAnchor;

    [Authored, Needed]
    private Transform _movingAnchor;

    public override float GetRatio() => Maths.InverseLerp(_bottomAnchor.Position.Y, _topAnchor.Position.Y, _movingAnchor.Position.Y);
}
