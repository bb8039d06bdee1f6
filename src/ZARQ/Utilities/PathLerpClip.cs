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

    /// <summary>Where there is one, it starts there.</summary>
    public string StartAnchor = "";

    public Vector3 EndPosition;

    public string EndAnchor = "";

    /// <summary>It goes where the end was when it started, though the anchor may move on.</summary>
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
