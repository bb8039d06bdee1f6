using Engine.Device;
using Engine.Drawing;
using Roded.Cameras;

namespace Roded.Tests.Cameras;

public sealed class CameraSizeCalculatorTests : RodedTest
{
    /// <summary>From 4:3 to 16:9 the picture fills the screen; the camera was 100 units high.</summary>
    [Theory]
    [InlineData("Width", 1600, 900, 216, 1, 1)]
    [InlineData("Width", 2100, 900, 100, 0.762f, 1)]
    [InlineData("Width", 1250, 1000, 288, 1, 0.9375f)]
    [InlineData("Height", 1600, 900, 100, 1, 1)]
    [InlineData("Height", 2100, 900, 100, 0.762f, 1)]
    [InlineData("Height", 1250, 1000, 288, 1, 0.9375f)]
    public void Screens_of_odd_shapes_get_bars(string fitTo, int screenWidth, int screenHeight, float size, float width, float height)
    {
        Write("Prefabs/Cameras/CameraAspect.asset.json",
            $$"""{ "type": "CameraAspect", "_screenSizeTallest": [4, 3], "_screenSizeWidest": [16, 9], "_fitTo": "{{fitTo}}" }""");
        Window.Resize(screenWidth, screenHeight);
        var camera = Make<Camera>();
        camera.OrthographicSize = 100;
        var calculator = new CameraSizeCalculator();
        calculator.CalculateAspect();
        calculator.ApplyAspect(camera);
        Assert.Equal(size, camera.OrthographicSize, 2);
        Assert.Equal(width, camera.Viewport.Width, 3);
        Assert.Equal(height, camera.Viewport.Height, 3);
        Assert.Equal((1 - width) / 2, camera.Viewport.X, 3);
        Assert.Equal((1 - height) / 2, camera.Viewport.Y, 3);
    }
}
