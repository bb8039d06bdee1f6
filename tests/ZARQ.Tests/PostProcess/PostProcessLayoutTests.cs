using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using Roded.PostProcessing;
using ZARQ.PostProcess;

namespace ZARQ.Tests.PostProcess;

/// <summary>A camera that paints the world as on an old photograph, unless a world wants it like the sea.</summary>
public sealed class PostProcessLayoutTests : GameTest
{
    private readonly PostProcessLayout _layout;

    public PostProcessLayoutTests()
    {
        Write("Shaders/Tint.shader", "float _Strength 0\n\nsurface:\nvec4 flatColor(vec4 color, vec2 uv, vec2 extra) { return color * _Strength; }\n");
        Write("Photograph.material.json", """{ "shader": "Tint", "_Strength": 1 }""");
        Write("Sea.material.json", """{ "shader": "Tint", "_Strength": 2 }""");
        Write("Eye.template.json", """{ "components": ["Camera", { "type": "PostProcessLayout", "_postProcessProfileReference": "Photograph" }] }""");
        _layout = Instantiate(Resources.Load<SceneObject>("Eye")).GetComponent<PostProcessLayout>();
    }

    private float Strength => _layout.GetComponent<GradingPostProcess>() is { } grading ? grading.Profile.GetFloat("_Strength") : 0;

    [Theory]
    [InlineData(null, 1)]
    [InlineData("Sea", 2)]
    [InlineData("Nowhere", 1)]
    public void It_takes_the_colours_of_the_world_or_else_the_usual_ones(string own, float strength)
    {
        _layout.SetupPostProcessProfile(true, own is null ? null : new AssetReference { Key = own });
        Frames(10);
        Assert.Equal(strength, Strength);
        _layout.SetupPostProcessProfile(false, null);
        Frames(10);
        Assert.Equal(0, Strength);
        Assert.Empty(_layout.GetComponent<Camera>().Effects);
    }

    [Fact]
    public void The_last_world_counts_though_the_one_before_is_still_loading()
    {
        _layout.SetupPostProcessProfile(true, new AssetReference { Key = "Sea" });
        _layout.SetupPostProcessProfile(true, null);
        Frames(10);
        Assert.Equal(1, Strength);
        Assert.Single(_layout.GetComponent<Camera>().Effects);
    }
}
