/*
 * Sets up a camera manager with four states, for following, dragging, zooming out and flying to a
 * place, and checks how time and fingers move the camera and change the state. The constructor
 * wires up the states while they are inactive and then wakes them together. Tests choose a state
 * by its id, or call Follow to wait until the camera has reached the train, and send touches
 * straight to the drag state. Frames has to run after a touch before its effect on the camera can
 * be seen.
 */
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Gameplay.Tracks.Camera3D;
using Roded.Patterns.GameEvents;
using Roded.Touches;

namespace ZARQ.Tests.Racing;

/// <summary>What the camera of a track does by itself, and what fingers do with it.</summary>
public sealed class TrackCameraTests : GameTest
{
    private readonly Camera3DManager _manager;
    private readonly Transform _train;
    private readonly DragState _drag;
    private int _zoomsOut;

    public TrackCameraTests()
    {
        _train = new SceneObject("Train").Transform;
        _manager = Make<Camera3DManager>("Manager");
        _manager.Camera = Make<Camera>("Camera");
        // Inactive until the end of the constructor, so that no state wakes before its target,
        // bounds and id are set.
        var states = new SceneObject("States", active: false);
        _manager.CameraContext = states.AddComponent<CameraContext>();
        var follow = Add<FollowState>(StateId.FollowState);
        (follow.Target, follow.FollowRotation, follow.FollowDistance) = (_train, new Vector3(60, 0, 0), 40);
        _drag = Add<DragState>(StateId.DragState);
        _drag.CameraBoundaries = Make<BoxCollider>("Bounds");
        ((BoxCollider)_drag.CameraBoundaries).Size = new Vector3(100, 200, 100);
        var all = Add<ZoomOutState>(StateId.ZoomOutState);
        (all.ZoomOutPosition, all.ZoomOutLookAtTarget) = (new SceneObject("Above").Transform, _train);
        all.ZoomOutPosition.Position = new Vector3(0, 90, -1);
        var move = Add<MoveToState>(StateId.MoveToState);
        move.CameraTarget = new() { TargetPosition = new SceneObject("Hill").Transform, TargetLookAt = _train };
        move.CameraTarget.TargetPosition.Position = new Vector3(0, 0, -10);
        states.SetActive(true);
        Frames(1);

        T Add<T>(StateId id) where T : CameraState
        {
            // Each has an object of its own, as fingers go to objects.
            var state = new SceneObject(id.Value, states.Transform).AddComponent<T>();
            state.CameraStateId = id.Value;
            _manager.CameraContext.States.Add(state);
            return state;
        }
    }

    private string State => _manager.CameraContext.CurrentState.StateId;

    // Called by the table of events.
    private void OnZoomOut(object sender, object[] args) => _zoomsOut++;

    private void Follow()
    {
        _manager.CameraContext.SetCurrentState(StateId.FollowState.Value);
        // The camera needs time to fly to the train, and SnapToPosition tells that it has arrived;
        // the limit of 600 frames makes a flight that never ends fail the check below.
        for (var i = 0; i < 600 && !_manager.SnapToPosition; i++)
        {
            Frames(1);
        }
        Assert.True(_manager.SnapToPosition);
        Frames(1);
    }

    private static TouchEvent Finger(int id, float x, float y) => new() { FingerId = id, Position = new Vector2(x, y) };

    [Fact]
    public void It_flies_to_a_place_slowly_at_first_and_tells_once_that_it_is_there()
    {
        var told = 0;
        _manager.OnTargetReached += () => told++;
        _manager.CameraContext.SetCurrentState(StateId.MoveToState.Value);
        Frames(1);
        Assert.Equal(50, _manager.Velocity, 0.01f);
        var fastest = 0f;
        // The frames go on well after the arrival, so a second call of OnTargetReached would be
        // counted too.
        for (var i = 0; i < 300; i++)
        {
            Frames(1);
            fastest = System.Math.Max(fastest, _manager.Velocity);
        }
        Assert.InRange(fastest, 95, 100);
        Assert.True(Vector3.Distance(new Vector3(0, 0, -10), _manager.Camera.Transform.Position) < 0.01f);
        Assert.Equal(1, told);
    }

    [Fact]
    public void It_stays_with_its_vehicle_until_a_finger_drags_the_ground_and_never_leaves_its_box()
    {
        // A tap before following begins must leave nothing behind that later pulls the camera away
        // from the train.
        _drag.OnTouchBegan(Finger(0, 400, 300));
        _drag.OnTouchEnded(Finger(0, 400, 300));
        Follow();
        Assert.Equal(StateId.FollowState.Value, State);
        // Once it has arrived, the camera keeps its FollowDistance of 40 without lagging behind
        // the train.
        _train.Position = new Vector3(3, 0, 0);
        Frames(2);
        Assert.Equal(40, Vector3.Distance(_train.Position, _manager.Camera.Transform.Position), 0.01f);
        _drag.OnTouchBegan(Finger(0, 400, 300));
        Frames(2);
        Assert.Equal(StateId.DragState.Value, State);
        var before = _manager.Camera.Transform.Position;
        _drag.OnTouchMoved(Finger(0, 440, 300));
        Frames(1);
        var dragged = _manager.Camera.Transform.Position;
        // The ground sticks to the finger: a finger going right moves the camera left, to a
        // smaller X.
        Assert.True(dragged.X < before.X - 0.5f, $"{before} {dragged}");
        _drag.OnTouchEnded(Finger(0, 440, 300));
        // It glides on, but stops.
        Frames(240);
        Assert.True(_manager.Camera.Transform.Position.X < dragged.X);
        Assert.Equal(0, _drag.VelocityMagnitude);
        // Sixty strokes of 400 to the right push the camera far to the left. The box is 100 wide
        // around the origin, so X must stop at -50.
        for (var i = 0; i < 60; i++)
        {
            _drag.OnTouchBegan(Finger(0, 100, 300));
            _drag.OnTouchMoved(Finger(0, 500, 300));
            _drag.OnTouchEnded(Finger(0, 500, 300));
            Frames(2);
        }
        Assert.InRange(_manager.Camera.Transform.Position.X, -50, 0);
    }

    [Fact]
    public void Two_fingers_show_all_of_the_track_and_lead_back()
    {
        // The table of events calls OnZoomOut on this object, which has to be taken out again at
        // the end or it would stay there for later tests.
        GameEvents.Register(Roded.Gameplay.Tracks.GameEvent.OnZoomOut, this);
        Follow();
        _drag.OnTouchBegan(Finger(0, 100, 300));
        Frames(2);
        _drag.OnTouchBegan(Finger(1, 900, 300));
        // The fingers began 800 apart; 790 is too small a change to count as a pinch.
        _drag.OnTouchMoved(Finger(1, 890, 300));
        Assert.Equal((StateId.DragState.Value, 0), (State, _zoomsOut));
        // Now they are 400 apart, half of what they were, which shows the whole track and raises
        // the event once.
        _drag.OnTouchMoved(Finger(1, 500, 300));
        Assert.Equal((StateId.ZoomOutState.Value, 1), (State, _zoomsOut));
        // Spreading them to 800 again leads back to following, not to dragging, and must not raise
        // the event a second time.
        _drag.OnTouchMoved(Finger(1, 900, 300));
        Assert.Equal((StateId.FollowState.Value, 1), (State, _zoomsOut));
        GameEvents.Unregister(Roded.Gameplay.Tracks.GameEvent.OnZoomOut, this);
    }
}
