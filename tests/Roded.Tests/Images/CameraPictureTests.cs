/*
 * Checks that ImageManager draws a camera into a texture of a given size and leaves the camera fit
 * for its own work. The app is started again offscreen with the folders of the test, then one
 * camera is drawn three times: plainly, with alpha, and with a picture from the content as its
 * lasting target.
 */
using Engine;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Images;

namespace Roded.Tests.Images;

public sealed class CameraPictureTests : RodedTest
{
    [Fact]
    public void A_camera_is_drawn_into_a_picture_and_goes_on_with_its_own_work()
    {
        var options = App.Options;
        App.End();
        App.Start(new AppOptions { ContentRoot = options.ContentRoot, UserFolder = options.UserFolder, Assemblies = options.Assemblies, IsOffscreen = true, HasFixedClock = true });
        Scenes.Active = Scenes.CreateEmpty("Test");
        var camera = Make<Camera>();
        (camera.Clear, camera.Background) = (CameraClear.Color, new Color(1, 0, 0, 0.5f));
        Frames(1);
        var solid = ImageManager.RenderToTexture(camera, 8, 4);
        // The default format drops the alpha of the background and gives 255. RGBA32 keeps it: 0.5
        // * 255 = 127.5, rounded to 128.
        Assert.Equal((8, 4, new Color32(255, 0, 0, 255)), (solid.Width, solid.Height, solid.Pixels[17]));
        Assert.Null(camera.Target);
        Assert.Equal(128, ImageManager.RenderToTexture(camera, 8, 4, TextureFormat.RGBA32).Pixels[17].A);

        // Another one goes on drawing into a picture of the content, which is twice as high, and sees no more of the world for that.
        Write("Textures/Tall.canvas.json", """{ "width": 8, "height": 8 }""");
        var framed = ImageManager.RenderToTexture(camera, 8, 4, respectAspect: true, renderTexturePath: "Tall");
        // The aspect stays 8 / 4 = 2 although the picture is square. This time the camera keeps a
        // target, where the first call left it with none.
        Assert.Equal((8, 4, 2f), (framed.Width, framed.Height, camera.Aspect));
        Assert.Same(Resources.Load<RenderTexture>("Textures/Tall"), camera.Target);
        Frames(2);
        Assert.Empty(Complaints);
    }
}
