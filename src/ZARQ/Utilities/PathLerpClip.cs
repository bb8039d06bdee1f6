using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>Moves a thing from one place to another, as a part of a timeline.</summary>
public sealed class PathLerpClip : TimelineClip
{
    public PathLerp Path = new();

    /// <summary>This and the anchors are names that the player knows: references, bound tracks or paths.</summary>
    public string ToMove = "";

    public Vector3 StartPosition;

    /// <summary>The object starts at this anchor; empty for its current place.</summary>
    public string StartAnchor = "";

    public Vector3 EndPosition;

    public string EndAnchor = "";

    /// <summary>The object moves to the anchor's place at the start of the clip, even if the anchor moves on.</summary>
    public bool StaticEndPosition = true;

    protected override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new PathLerpBehaviour
    {
        // Several players may be on their way with the same timeline.
        Path = Path.Copy(),
        ToMove = player.Resolve<Transform>(ToMove),
        StartPosition = StartPosition,
        StartAnchor = player.Resolve<Transform>(StartAnchor),
        EndPosition = EndPosition,
        EndAnchor = player.Resolve<Transform>(EndAnchor),
        StaticEndPosition = StaticEndPosition,
    };
}
