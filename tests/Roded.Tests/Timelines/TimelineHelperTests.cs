/*
 * Checks the helpers that a timeline drives: a colour blend, a counter, painted vertices and
 * animator parameters. The colour test sets the ratio by hand. The others build an asset with
 * Timeline, bind a track to its target by name, and let a TimelinePlayer move it, by Evaluate at a
 * chosen time or by Play over some frames. The results are read from the target itself.
 */
using System;
using System.Linq;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Timeline.AnimatorParams;
using Roded.Timeline.Rendering;
using Roded.Timelines.AnimationHelpers;

namespace Roded.Tests.Timelines;

/// <summary>The values that timelines change besides places: colours, numbers, meshes and parameters.</summary>
public sealed class TimelineHelperTests : RodedTest
{
    private static TimelineAsset Timeline(params TimelineTrack[] tracks)
    {
        var asset = DataAsset.Create<TimelineAsset>();
        asset.Tracks = [.. tracks];
        return asset;
    }

    [Fact]
    public void One_number_colours_everything_below_and_leaves_what_others_share()
    {
        Write("Lamp.shader", "color _Color #ffffff\nsurface {}\n");
        // The text starts inactive and with an alpha of 80 in hexadecimal, which is 128 of 255.
        // The blend must reach it all the same and leave that alpha alone.
        Write("Board.template.json", """
            {
              "components": [{ "type": "TimelineColorLerp", "_findAllTextsInChildren": true, "_startColor": "#ff0000", "_endColor": "#0000ff" }],
              "children": [{ "name": "Text", "active": false, "components": [{ "type": "WorldText", "Text": "Hey", "Color": "#00ff0080" }] }]
            }
            """);
        var board = Instantiate(Engine.Assets.Resources.Load<TimelineColorLerp>("Board"));
        // True includes inactive children; without it the text would not be found.
        var text = board.GetComponentInChildren<WorldText>(true);
        Frames(1);
        Assert.Equal((1f, 0f), (text.Color.R, text.Color.B));
        // A ratio above 1 counts as 1, so the text gets the plain end colour and nothing beyond
        // it.
        board.Ratio = 1.5f;
        Frames(1);
        Assert.Equal((0f, 1f), (text.Color.R, text.Color.B));
        Assert.Equal(0.5f, text.Color.A, 2);
    }

    [Fact]
    public void Numbers_count_up_and_never_show_too_little()
    {
        Write("Score.template.json", """
            {
              "components": [{ "type": "TimelineTextCounterUp", "_findAllTextsInChildren": true, "InitialValue": 5, "TargetValue": 15 }],
              "children": [{ "name": "Text", "components": ["WorldText"] }]
            }
            """);
        var score = Instantiate(Engine.Assets.Resources.Load<TimelineTextCounterUp>("Score"));
        var text = score.GetComponentInChildren<WorldText>();
        Frames(1);
        Assert.Equal("0", text.Text);
        var player = Make<TimelinePlayer>();
        // The track finds the private-looking field by its name, so renaming _ratio would break
        // timelines that name it.
        player.Asset = Timeline(new FieldTrack { Name = "Score", Field = "_ratio", Keys = [new() { Value = 0.01f }, new() { At = 1, Value = 1 }] });
        player.Bind("Score", score);
        // Numbers are rounded up. At time 0 the ratio is 0.01, so 5 + 10 * 0.01 = 5.1 is shown as
        // 6. Halfway it is 0.505, so 10.05 is shown as 11.
        foreach (var (time, shown) in ((float, string)[])[(0, "6"), (0.5f, "11"), (1, "15")])
        {
            player.Time = time;
            // Evaluate applies the ratio for the time just set, and the frame after it gives the
            // counter its turn to write the text.
            player.Evaluate();
            Frames(1);
            Assert.Equal(shown, text.Text);
        }
    }

    [Fact]
    public void A_mesh_is_painted_on_a_copy_and_comes_back_as_it_was()
    {
        var thing = Make<MeshRenderer>("Thing");
        var mesh = thing.Mesh = new Mesh { Vertices = [Vector3.Zero, Vector3.One, Vector3.Up], Triangles = [[0, 1, 2]] };
        var player = Make<TimelinePlayer>();
        player.Asset = Timeline(new MeshFilterTrack { Name = "Thing", Clips = [new VertexColourClip { Duration = 1, template = new VertexColourBehaviour { VertexColour = Color.Red } }] });
        player.Bind("Thing", thing);
        player.Play();
        // The 0.2 seconds lie within the clip's length of 1, so the paint is still on when it is
        // looked at.
        Frames(2, 0.1f);
        Assert.NotSame(mesh, thing.Mesh);
        Assert.Equal(3, thing.Mesh.Colors.Count(static color => color == (Color32)Color.Red));
        player.Stop();
        // Stop must give back the very same mesh, still without colours. Painting it directly
        // would change everything else that uses that mesh.
        Assert.Same(mesh, thing.Mesh);
        Assert.Empty(mesh.Colors);
    }

    /// <summary>
    /// Only the parameter of the given kind changes; the others keep their starting values of 0, 1
    /// and False. As a whole number 2.7 loses its fraction and becomes 2, and as a Bool it becomes
    /// True.
    /// </summary>
    [Theory]
    [InlineData(AnimatorParameterKind.Float, 2.7f, "2.7 1 False")]
    [InlineData(AnimatorParameterKind.Int, 2.7f, "0 2 False")]
    [InlineData(AnimatorParameterKind.Bool, 2.7f, "0 1 True")]
    public void An_animator_is_led_by_its_parameters(AnimatorParameterKind kind, float value, string expected)
    {
        var animator = Make<Animator>();
        var controller = DataAsset.Create<AnimatorController>();
        (controller.Floats, controller.Ints, controller.Bools) = (new() { ["Float"] = 0 }, new() { ["Int"] = 1 }, new() { ["Bool"] = false });
        controller.Layers = [new AnimatorLayer { Name = "Body", States = [new AnimatorState { Name = "Stand" }] }];
        animator.Controller = controller;
        var player = Make<TimelinePlayer>();
        // The kind's own name serves as the parameter name, so it must match the keys Float, Int
        // and Bool in the controller.
        player.Asset = Timeline(new AnimatorParamTrack { Name = "Cat", Clips = [new AnimatorParamClip { Duration = 1, template = new AnimatorParamBehaviour { ParamName = kind.ToString(), ParamType = kind, ParamValue = value } }] });
        player.Bind("Cat", animator);
        player.Play();
        Frames(2, 0.1f);
        Assert.Equal(expected, FormattableString.Invariant($"{animator.GetFloat("Float"):0.#} {animator.GetInt("Int")} {animator.GetBool("Bool")}"));
    }
}
