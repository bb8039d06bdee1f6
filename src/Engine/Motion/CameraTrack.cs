using Engine.Drawing;

namespace Engine.Motion;

/// <summary>A while in which the picture is a virtual camera's.</summary>
public sealed class CameraClip : TimelineClip
{
    /// <summary>To find the shot by.</summary>
    public string Name = "";

    /// <summary>The name of the camera for the player: a reference or a path. Empty for the name of the shot.</summary>
    public string Camera = "";

    /// <summary>Above all that the game uses by itself.</summary>
    public int Priority = 1000;

    protected internal override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new Shot(this);

    private sealed class Shot(CameraClip clip) : TimelineBehaviour
    {
        private VirtualCamera? _camera;
        private int _priority;

        protected internal override void OnStarted()
        {
            // A track that is bound to nothing shows nothing: so the game keeps its camera.
            _camera = Player.IsBoundToNothing(Track) ? null : Player.Resolve<VirtualCamera>(clip.Camera.Length > 0 ? clip.Camera : clip.Name);
            if (Alive(_camera))
            {
                _priority = _camera.Priority;
                _camera.Priority = clip.Priority;
            }
        }

        protected internal override void OnStopped()
        {
            if (Alive(_camera))
            {
                _camera.Priority = _priority;
            }
        }
    }
}

/// <summary>Chooses virtual cameras. The camera's brain glides from one to the next.</summary>
public sealed class CameraTrack : TimelineTrack<CameraClip>;
