/*
 * Checks buttons and dragging with a simulated finger. MakeThing builds a box that notes each call
 * it gets, a touch component is registered for it, and Slide moves the finger one frame at a time.
 * The notes and the box's position are then compared with what the path should cause.
 */
using System.Collections.Generic;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Tests.UI;
using Roded.Touches;

namespace Roded.Tests.Touches;

public class TouchComponentTests : KitTest
{
    private readonly Camera _camera;

    public TouchComponentTests()
    {
        // The view is 720 units high and centred on the origin, so one pixel is one unit and the
        // box appears around (640, 360).
        _camera = Make<Camera>("Eye");
        (_camera.IsOrthographic, _camera.OrthographicSize, _camera.Transform.Position) = (true, 360, new Vector3(0, 0, -100));
        TouchManager.Instance.AddCamera(_camera);
    }

    private sealed class Thing : SceneComponent, IButton, ITouchable
    {
        public List<string> Heard { get; set; }

        public bool OnButtonDown() => Add("down");

        public void OnButtonUp() => Add("up");

        public void OnButtonFire() => Add("fire");

        public void OnButtonCancel() => Add("cancel");

        public bool OnTouchBegan(TouchEvent touch) => Add("begin");

        public void OnTouchEnded(TouchEvent touch) => Add("end");

        public void OnTouchMoved(TouchEvent touch) => Add("move");

        /// <summary>
        /// Returns true because OnButtonDown and OnTouchBegan must give an answer.
        /// </summary>
        private bool Add(string what)
        {
            Heard.Add(what);
            return true;
        }
    }

    // The thing is 100 pixels wide, around 640.
    [Theory]
    [InlineData(0, new[] { 640, 660 }, "down down fire")]
    [InlineData(0, new[] { 640, 800 }, "down up cancel")]
    [InlineData(0, new[] { 640, 800, 650 }, "down up down fire")]
    [InlineData(40, new[] { 640, 680, 650 }, "down cancel up")]
    public void A_press_counts_when_the_finger_is_lifted_over_the_button(float threshold, int[] way, string expected)
    {
        // The box reaches from 590 to 690, so 800 is off it: leaving gives "up", and lifting there
        // gives "cancel". With a threshold of 40, the move from 640 to 680 cancels the press
        // although it is still over the box, and coming back does not revive it.
        var button = new ButtonComponent(MakeThing()) { CancelThreshold = threshold };
        button.RegisterTouchComponent();
        Slide(way);
        Assert.Equal(expected, Heard);
    }

    [Theory]
    [InlineData(DragAxis.XAxis, 100, 0)]
    [InlineData(DragAxis.AllAxis, 100, 50)]
    public void What_is_dragged_stays_under_the_finger_on_its_axes(DragAxis axis, float x, float y)
    {
        var thing = MakeThing();
        new DraggableComponent(thing, _camera) { Axis = axis }.RegisterTouchComponent();
        // The finger starts 10 pixels off the centre and moves by (100, 50). The thing moves by
        // that much and does not jump to the finger; on the X axis alone its height stays 0.
        Slide(new Vector2(650, 360), new Vector2(750, 410));
        Assert.Equal("begin move end", Heard);
        Assert.True(Vector3.Distance(new Vector3(x, y, 0), thing.Transform.Position) < 0.01f, $"{thing.Transform.Position}");
    }

    private Thing MakeThing()
    {
        var thing = Make<BoxCollider>("Thing");
        thing.Size = new Vector3(100, 100, 1);
        var answers = thing.AddComponent<Thing>();
        answers.Heard = HeardOnes;
        return answers;
    }

    private static void Slide(int[] way) => Slide(System.Array.ConvertAll(way, static x => new Vector2(x, 360)));

    /// <summary>
    /// One finger id is kept throughout, so all of it is one touch. Each point gets its own frame,
    /// and the finger is lifted at the last one. The path needs at least one point.
    /// </summary>
    private static void Slide(params Vector2[] way)
    {
        for (var i = 0; i < way.Length; i++)
        {
            Input.AddFinger(7, i == 0 ? TouchPhase.Began : TouchPhase.Moved, way[i]);
            Frames(1);
        }
        Input.AddFinger(7, TouchPhase.Ended, way[^1]);
        Frames(1);
    }
}
