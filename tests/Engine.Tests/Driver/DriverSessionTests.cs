using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine.Device;
using Engine.Drawing;
using Engine.Driver;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Letters;

namespace Engine.Tests.Driver;

public class DriverSessionTests : EngineTest
{
    private readonly Probe _probe;

    public DriverSessionTests()
    {
        var canvas = new SceneObject("Harbor", onCanvas: true).AddComponent<Canvas>().Transform;
        _probe = Put("Buoy", canvas, 100, 200).AddComponent<Probe>();
        Put("Buoy", Put("Pier", canvas, 0, 0).Transform, 300, 200);
        Put("Hidden \"one\"", canvas, 5, 5).SetActive(false);
        Put("Far", canvas, -400, 0).AddComponent<TextGraphic>().Text = "Nobody reads this";
        Put("Sign", canvas, 700, 50).AddComponent<TextGraphic>().Text = "Boats for hire";
    }

    [Theory]
    [InlineData("read Buoy Probe.Seen.Count", "  0 ok")]
    [InlineData("read Buoy Probe._secrets[1].X", "  4.5 ok")]
    [InlineData("read Buoy Probe.Names[red]", "  fire ok")]
    [InlineData("read Buoy Probe.Nothing", "  none ok")]
    [InlineData("read Buoy Probe.Nothing.Name", "  none ok")]
    [InlineData("read Buoy Probe.Nix", "failed: Probe has no Nix")]
    [InlineData("read Pier/Buoy Probe.Seen", "failed: Buoy has no Probe, only RectTransform")]
    [InlineData("is exists Harbor/Pier/Buoy", "  yes ok")]
    [InlineData("is exists Pier/Sign", "  no ok")]
    [InlineData("is exists Buoy#2", "  yes ok")]
    [InlineData("is exists Buoy#3", "  no ok")]
    [InlineData("is active \"Hidden \\\"one\\\"\"", "  no ok")]
    [InlineData("is text \"for hire\"", "  yes ok")]
    [InlineData("is text Nobody", "  no ok")]
    [InlineData("is visible Harbor", "  yes ok")]
    [InlineData("is not visible Far", "  yes ok")]
    [InlineData("is field Buoy Probe._secrets[1].X >= 4.50", "  yes ok")]
    [InlineData("is field Buoy Probe.Names[red] != fire", "  no ok")]
    [InlineData("wait exists Nix within x", "failed: seconds is no number: x")]
    [InlineData("tap Buoy twice", "failed: what does \"twice\" mean here?")]
    [InlineData("press Banana", "failed: there is no key Banana")]
    [InlineData("dance", "failed: there is no command dance; help lists them")]
    public void Answers(string command, string answer) => Assert.Equal(answer, Ask(command));

    [Fact]
    public void A_key_is_not_held_down_by_a_command_that_fails()
    {
        Assert.StartsWith("failed", Ask("press Left long"));
        Assert.Equal("ok", Ask("run 0.05"));
        Assert.False(Input.IsDown(Key.Left));
    }

    [Fact]
    public void A_film_of_a_game_that_draws_nothing_fails_and_is_over()
    {
        var answers = Ask($"film \"{Path.Combine(ContentRoot, "nothing.mkv")}\" 1", "run 0.2");
        Assert.StartsWith("failed: the game draws nothing", answers);
        Assert.EndsWith(" ok", answers);
    }

    [Fact]
    public void A_slower_machine_shows_fewer_frames_in_the_same_time()
    {
        var (frames, time) = (Clock.FrameCount, Clock.Now);
        Assert.Equal("ok ok", Ask("pace 30", "run 2"));
        Assert.Equal(60, Clock.FrameCount - frames);
        Assert.Equal(2, Clock.Now - time, 0.001);
        Assert.StartsWith("failed", Ask("pace 0"));
    }

    [Theory]
    [InlineData("set Buoy Probe.QuitsAtFrame 7", "ok")]
    [InlineData("set Buoy Probe.Frames 3.5", "failed: 3.5 is no Int32")]
    [InlineData("set Buoy Probe.Nix 3", "failed: Probe.Nix is nothing that can be set")]
    [InlineData("set Buoy Probe 3", "failed: Probe is nothing that can be set")]
    public void Numbers_can_be_tried(string command, string answer)
    {
        Assert.Equal(answer, Ask(command));
        Assert.Equal(answer == "ok" ? 7 : 0, _probe.QuitsAtFrame);
    }

    [Fact]
    public void Hidden_objects_are_left_out_of_the_tree()
    {
        Assert.Contains("Pier", Ask("tree Harbor"));
        Scenes.FindObject("Pier")!.HideFlags = HideFlags.InTree;
        var tree = Ask("tree");
        Assert.DoesNotContain("Pier", tree);
        Assert.Contains("Sign", tree);
    }

    [Fact]
    public void Things_are_set_down_elsewhere()
    {
        var crate = new SceneObject("Crate").Transform;
        crate.Position = new Vector3(1, 2, 3);
        Assert.Equal("ok", Ask("place Crate 60,-3.5 90"));
        Assert.Equal(new Vector3(60, 2, -3.5f), crate.Position);
        Assert.Equal(90, crate.Rotation.Euler.Y, 0.01f);
        Assert.Equal("failed: Pier is no place such as 60,-3", Ask("place Crate Pier"));
    }

    [Fact]
    public void Fingers_touch_what_is_named_where_it_is()
    {
        Ask("tap Buoy", "drag Pier/Buoy \"Boats for hire\" 0.1", "finger 8 down 10,20", "finger 9 down 11,21", "run 0.02", "finger 8 up 10,20", "run 0.02");

        var touches = _probe.Seen;
        Assert.Equal([(0, new Vector2(100, 200)), (0, new Vector2(300, 200)), (0, new Vector2(10, 20)), (1, new Vector2(11, 21))],
            touches.Where(touch => touch.Phase == TouchPhase.Began).Select(touch => (touch.Finger, touch.Position)));
        Assert.Equal([new Vector2(100, 200), new Vector2(700, 50), new Vector2(10, 20)],
            touches.Where(touch => touch.Phase == TouchPhase.Ended).Select(touch => touch.Position));
        Assert.True(touches.Count(touch => touch.Phase == TouchPhase.Moved) > 3);
    }

    [Fact]
    public void Fingers_touch_the_ground_at_a_place_of_the_map()
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>().Transform;
        camera.SetPose(new Vector3(12, 10, -3), Quaternion.FromEuler(90, 0, 0));
        Assert.Equal("ok", Ask("tap @12,-3"));
        Assert.InRange(Vector2.Distance(new Vector2(Window.Width, Window.Height) / 2, _probe.Seen[0].Position), 0, 1);
        Assert.EndsWith("failed: the ground at 90,0 is not in the picture", Ask("tap @90,0"));
        Assert.Equal("  12.0,-3.0 ok", Ask("ground @12,-3"));
        camera.Rotation = Quaternion.FromEuler(-90, 0, 0);
        Assert.EndsWith("failed: there is only sky", Ask("ground 10,10"));
    }

    [Fact]
    public void Waits_until_something_holds_and_tells_the_picture_when_it_never_does()
    {
        Assert.Equal("ok", Ask("wait field Buoy Probe.Frames = 90"));
        Assert.Equal(90, Clock.FrameCount);
        var answer = Ask("wait exists Nix within 0.5");
        Assert.Contains("Harbor/Sign at 700,50 \"Boats for hire\"", answer);
        Assert.EndsWith("failed: not so within 0.5 s", answer);
        Assert.Equal(120, Clock.FrameCount);
    }

    [Fact]
    public void Finds_things_as_they_stand_and_are_called_now()
    {
        const string First = "read Buoy Transform.Position.X";
        Assert.Equal("  100 ok", Ask(First));
        var harbor = _probe.Transform.Parent!;
        harbor.Find("Pier")!.SiblingIndex = 0;
        Assert.Equal("  300 ok", Ask(First));
        harbor.Find("Pier/Buoy")!.SceneObject.Name = "Post";
        Assert.Equal("  100 ok   yes ok", Ask(First, "is exists Post"));
        _probe.Transform.SetParent(harbor.Find("Pier"));
        Assert.Equal("  yes ok", Ask("is exists Pier/Buoy"));
        Life.DestroyNow(_probe.SceneObject);
        Assert.Equal("  no ok   no ok", Ask("is exists Buoy", "is text Ferry"));
        Put("Board", harbor, 500, 50).AddComponent<TextGraphic>().Text = "Ferry";
        Assert.Equal("  yes ok", Ask("is text Ferry"));
    }

    [Fact]
    public void Ends_with_the_game()
    {
        _probe.QuitsAtFrame = 3;
        Assert.Equal("ended", Ask("run 1", "run 1"));
        Assert.False(App.IsRunning);
    }

    private static SceneObject Put(string name, Transform parent, float x, float y)
    {
        var thing = new SceneObject(name, parent, onCanvas: true);
        thing.Transform.Position = new Vector3(x, y, 0);
        return thing;
    }

    private static string Ask(params string[] commands)
    {
        var answers = new StringWriter();
        new DriverSession().Serve(new StringReader(string.Join('\n', commands)), answers);
        return answers.ToString().TrimEnd().ReplaceLineEndings(" ");
    }

    private sealed class Probe : SceneComponent
    {
        private readonly Vector2[] _secrets = [default, new(4.5f, 0)];

        public List<Touch> Seen { get; } = [];
        public Dictionary<string, string> Names { get; } = new() { ["red"] = "fire" };
        public SceneObject? Nothing { get; } = null;
        public int Frames { get; private set; }
        public int QuitsAtFrame { get; set; }

        protected internal override void OnFrame()
        {
            Seen.AddRange(Input.Touches);
            if (++Frames == QuitsAtFrame)
            {
                App.Quit();
            }
        }
    }
}
