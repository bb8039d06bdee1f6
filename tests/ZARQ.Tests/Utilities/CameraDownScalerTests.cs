/*
 * Checks the scale chosen for a screen's density and then a whole frame drawn through
 * CameraDownScaler. The second test restarts the app at a known small size, lets a camera clear to
 * red and looks at single dots of the captured picture.
 */
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Tests.Utilities;

/// <summary>A red picture, drawn in fewer dots than it has.</summary>
public sealed class CameraDownScalerTests : GameTest
{
    [Theory]
    [InlineData(299, 0.75f)]
    [InlineData(300, 0.5f)]
    public void Finer_screens_can_do_with_fewer(float dotsPerInch, float scale) => Assert.Equal(scale, CameraDownScaler.GetScale(dotsPerInch));

    [Fact]
    public void It_fills_the_screen_all_the_same_and_leaves_the_camera_as_it_was()
    {
        // Read before App.End, because the new app takes over the folders and assemblies.
        var options = App.Options;
        App.End();
        App.Start(new AppOptions { ContentRoot = options.ContentRoot, UserFolder = options.UserFolder, Assemblies = options.Assemblies, IsOffscreen = true, HasFixedClock = true, Width = 320, Height = 240 });
        Scenes.Active = Scenes.CreateEmpty("Test");
        var camera = Make<Camera>("Camera");
        (camera.Clear, camera.Background) = (CameraClear.Color, Color.Red);
        camera.AddComponent<CameraDownScaler>();
        Frames(2);
        var picture = Picture.Capture();
        var last = picture.Width * picture.Height - 1;
        // In a picture of 320 by 240 these are dots 0, 319, 38399, 76480 and 76799: the four
        // corners and the right end of row 119. A smaller image not stretched over the screen
        // would miss some of them.
        Assert.All(new[] { 0, picture.Width - 1, last / 2, last - picture.Width + 1, last }, at => Assert.Equal((255, 0), ((int)picture.Pixels[at].R, (int)picture.Pixels[at].G)));
        Assert.Null(camera.Target);
        Assert.Empty(Complaints);
    }
}
