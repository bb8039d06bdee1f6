using Engine.Objects;

namespace ZARQ.PatternGeneration;

/// <summary>Says where a pattern begins and ends, so that the next can follow it without a gap.</summary>
public class VariableSizePattern : SceneComponent
{
    [Authored]
    public Transform StartAnchor;

    [Authored]
    public Transform EndAnchor;
}
