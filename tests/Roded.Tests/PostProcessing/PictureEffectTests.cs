/*
 * Renders real pictures and measures single pixels to check the camera effects: bloom, blur and a
 * texture shown in place of the view. The constructor restarts the engine offscreen and sets up a
 * camera, PutSquare adds the white square, and BrightnessAt runs a frame and reads one pixel at a
 * distance from the middle. The rest checks the rounding helpers of the bloom.
 */
using System;
using System.IO;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras.Effects;
using Roded.PostProcessing;
using Roded.PostProcessing.Bloom;

namespace Roded.Tests.PostProcessing;

/// <summary>A white square in the dark, a metre wide in a picture three metres high.</summary>
public sealed class PictureEffectTests : RodedTest
{
    private readonly Camera _camera;

    public PictureEffectTests()
    {
        foreach (var name in new[] { "Gather", "Spread", "Blur" })
        {
            // The shaders are copied from the build output into the content folder of the test,
            // where the restarted engine looks for them.
            Write($"Shaders/Bloom/{name}.shader", File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Shaders", "Bloom", name + ".shader")));
        }
        // An unlit white surface whose glow is _Shine alone. The square therefore looks equally
        // white at 0 and at 1, and only the bloom can tell the difference.
        Write("Shaders/Paper.shader", "float _Shine 0\n\nsurface:\nvoid surface(inout Surface s) { s.color = vec3(1.0); s.lit = 0.0; s.glow = vec3(_Shine); }\n");
        // The options are taken before the engine ends, because the new start must use the same
        // folders to find the shaders just written. The fixed size matters too: 240 pixels for 3
        // metres make 80 pixels a metre.
        var options = App.Options;
        App.End();
        App.Start(new AppOptions { ContentRoot = options.ContentRoot, UserFolder = options.UserFolder, Assemblies = options.Assemblies, IsOffscreen = true, HasFixedClock = true, Width = 320, Height = 240 });
        Scenes.Active = Scenes.CreateEmpty("Test");
        _camera = Make<Camera>("Camera");
        (_camera.Clear, _camera.IsOrthographic, _camera.OrthographicSize) = (CameraClear.Color, true, 1.5f);
    }

    [Fact]
    public void Only_what_shines_spreads_its_light()
    {
        var paper = PutSquare();
        var bloom = _camera.AddComponent<BloomPostProcess>();
        // The edge of the square is at 0.5, so 0.56 lies about five pixels outside it. Light there
        // can only come from the effect.
        Assert.Equal(0, BrightnessAt(0.56f));
        paper.SetFloat("_Shine", 1);
        Assert.InRange(BrightnessAt(0.56f), 30, 250);
        Assert.True(BrightnessAt(0.56f) > BrightnessAt(0.8f));

        // With no layer in the mask nothing may shine; -1 sets every bit and lets all layers in
        // again. That way the last check tests the disabled component and not the mask.
        bloom.CullingMask = 0;
        Assert.Equal(0, BrightnessAt(0.56f));
        bloom.CullingMask = -1;
        bloom.ComponentEnabled = false;
        Assert.Equal(0, BrightnessAt(0.56f));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_blur_softens_edges_as_much_as_it_is_told()
    {
        PutSquare();
        var blur = _camera.AddComponent<BlurPostProcess>();
        // The points lie 0.06 on either side of the edge. A blur leaves both between black and
        // white, while an amount of 0 gives the hard edge back.
        Assert.InRange(BrightnessAt(0.56f), 20, 235);
        Assert.InRange(BrightnessAt(0.44f), 20, 235);
        blur.Amount = 0;
        Assert.Equal((0, 255), (BrightnessAt(0.56f), BrightnessAt(0.44f)));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_film_takes_the_place_of_what_the_camera_sees()
    {
        PutSquare();
        var film = new RenderTexture(16, 16, "Film");
        var other = Make<Camera>("Other");
        (other.Clear, other.Background, other.LayerMask, other.Order, other.Target) = (CameraClear.Color, Color.White, 0, -1, film);
        // The other camera sees no layers and only fills the film with white, ahead of the main
        // camera. This point stays black until the film is shown, which proves that the film alone
        // makes it white.
        Assert.Equal(0, BrightnessAt(0.8f));
        _camera.AddComponent<CameraRenderTextureRenderer>().SetRenderTexture(film);
        Assert.Equal(255, BrightnessAt(0.8f));
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Each value lies exactly halfway between two candidates, such as 20 between 16 and 24. The
    /// one listed first wins, so the order of the arguments matters.
    /// </summary>
    [Theory]
    [InlineData(20, 16)]
    [InlineData(28, 24)]
    [InlineData(8, 0)]
    public void The_first_of_the_nearest_values_is_taken(int value, int nearest) => Assert.Equal(nearest, BloomPostProcess.ToNearestValue(value, 0, 16, 24, 32));

    /// <summary>
    /// 3 is as far from 2 as from 4 and goes up, while 5 goes down to 4. 1 counts as a power, being
    /// 2 to the 0.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, 4)]
    [InlineData(5, 4)]
    public void A_value_goes_to_the_nearest_power(int value, int power) => Assert.Equal(power, BloomPostProcess.ToNearestPower(value, 2));

    [Fact]
    public void What_has_no_power_is_refused()
    {
        Assert.Throws<ArgumentNullException>("values", static () => BloomPostProcess.ToNearestValue(1, null));
        Assert.Throws<ArgumentOutOfRangeException>("value", static () => BloomPostProcess.ToNearestPower(0, 2));
        // Powers of 1 are all 1, so a search among them could never reach 4.
        Assert.Throws<ArgumentOutOfRangeException>("base", static () => BloomPostProcess.ToNearestPower(4, 1));
    }

    /// <summary>
    /// Puts the square in front of the camera and returns its material, so that a test can change
    /// the shine afterwards. The corners run clockwise as the camera sees them, and the normals
    /// point back towards it.
    /// </summary>
    private static Material PutSquare()
    {
        var mesh = new Mesh { Vertices = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)], Normals = [Vector3.Back, Vector3.Back, Vector3.Back, Vector3.Back], Triangles = [[0, 1, 2, 0, 2, 3]] };
        var square = Make<MeshRenderer>("Square");
        var paper = new Material(Shader.Find("Paper"));
        (square.Mesh, square.CastsShadows) = (mesh, false);
        square.SharedMaterials.Add(paper);
        square.Transform.Position = new Vector3(0, 0, 5);
        return paper;
    }

    private static int BrightnessAt(float x)
    {
        Frames(1);
        var picture = Picture.Capture();
        // Takes the green value of a pixel in the middle row. The picture is 3 metres high, so x =
        // 0.56 is 0.56 * 240 / 3 = 44.8 pixels right of the centre, which is column 204 of 320.
        return picture.Pixels[picture.Height / 2 * picture.Width + (int)(picture.Width / 2 + x * picture.Height / 3)].G;
    }
}
