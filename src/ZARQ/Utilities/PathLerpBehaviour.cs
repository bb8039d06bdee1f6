using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>Plays a <see cref="PathLerpClip"/> for one player.</summary>
public sealed class PathLerpBehaviour : TimelineBehaviour
{
    public PathLerp Path;
    public Transform ToMove;
    public Vector3 StartPosition;
    public Transform StartAnchor;
    public Vector3 EndPosition;
    public Transform EndAnchor;
    public bool StaticEndPosition;

    protected override void OnStarted()
    {
        if (!Alive(ToMove))
        {
            return;
        }
        StartPosition = Alive(StartAnchor) ? StartAnchor.Position : StartPosition;
        EndPosition = Alive(EndAnchor) ? EndAnchor.Position : EndPosition;
        Path.Duration = Duration;
        Path.Initialize(StartPosition, EndPosition, ToMove, StaticEndPosition ? null : EndAnchor, animateForward: false, isLocal: false);
    }

    protected override void OnFrame() => Path.SetCurrentTime(Time);

    protected override void OnTornDown() => Path.Dispose();
}
