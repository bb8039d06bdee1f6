using Engine.Assets;
using Engine.Objects;
using Engine.Screen;
using Roded.Cameras;

namespace Roded.Tests.Cameras;

public sealed class CameraBehaviourTests : RodedTest
{
    [Theory]
    [InlineData("Main", "MainCamera")]
    [InlineData("GUI", "GUICamera")]
    public void A_canvas_finds_the_camera_that_is_to_see_it(string layer, string name)
    {
        foreach (var known in new[] { "MainCamera", "GUICamera" })
        {
            Write($"Prefabs/Cameras/{known}.template.json", """{ "components": ["Camera"] }""");
        }
        Write("Sign.template.json", $$"""{ "rect": {}, "components": ["Canvas", { "type": "CanvasCameraGetter", "_canvas": ".", "_layer": "{{layer}}" }] }""");
        var canvas = Instantiate(Resources.Load<SceneObject>("Sign")).GetComponent<Canvas>();
        Assert.True(Alive(canvas.Camera));
        Assert.Equal(CameraManager.Instance[name], canvas.Camera);
    }
}
