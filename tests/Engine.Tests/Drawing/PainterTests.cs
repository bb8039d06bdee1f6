/*
 * Draws small scenes through the painter and checks the colours, draw calls, triangles and uploads
 * that come of it. A test typically writes a shader, puts squares with a material before the
 * camera, lets Frames draw, and reads points of the picture with ColorAt as six hex digits. The
 * counters of GlPainter and GraphicsFacts are static and move on with further drawing, so they are
 * read right after the frame they are meant for. Tests about freed things collect garbage first
 * and then draw again, and look at the result after that.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Runtime.CompilerServices;
using Engine.Assets;
using Engine.Device;
using Engine.Drawing;
using Engine.Drawing.Gl;
using Engine.Numbers;
using Engine.Objects;
using Silk.NET.OpenGL;
using Shader = Engine.Drawing.Shader;

namespace Engine.Tests.Drawing;

public sealed class PainterTests : PictureTest
{
    // More colours than travel with each copy, so the fifth one and the number are the material's alone.
    private const string ManyColors = """
        color _A #000000
        color _B #000000
        color _C #000000
        color _D #000000
        color _Fifth #ff0000
        float _Share 1
        surface:
        void surface(inout Surface s) { s.color = _A.rgb + _Fifth.rgb * _Share; s.lit = 0.0; s.haze = 0.0; }
        """;

    [PictureFact]
    public void WhatTheRunBeforeLeftDoesNoHarm()
    {
        // Three rounds, so that the second and third each begin with what an earlier one left
        // behind. Start begins the next run, and the red square has to survive the clean-up of the
        // one before.
        for (var run = 0; run < 3; run++)
        {
            Show();
            Frames(1);
            // Only now are the names of the run before found, and this run has given them to its own things.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            Frames(2);
            Assert.Equal("ff0000", ColorAt(0));
            Start();
        }
        Assert.Empty(Complaints);

        // The mesh and the material are made in here, so the test method has no variable of its
        // own that holds them when garbage is collected.
        void Show()
        {
            Write("Shaders/Many.shader", ManyColors);
            Put(Square(), new Material(Shader.Find("Many")));
        }
    }

    /// <summary>
    /// The shader adds _A to _Fifth times _Share. Black plus red gives ff0000, a blue _Fifth gives
    /// 0000ff, a share of 0 gives 000000, and a green _A plus red gives ffff00. An own _A travels
    /// with the copy, so the first and the fourth square share a call; an own _Fifth or _Share
    /// needs a call each, which makes three.
    /// </summary>
    [PictureFact]
    public void EveryValueCanBeARenderersOwn()
    {
        Write("Shaders/Many.shader", ManyColors);
        var (mesh, material) = (Square(), new Material(Shader.Find("Many")));
        Put(mesh, material, -1.2f);
        Put(mesh, material).SetOverride("_Fifth", Color.Blue);
        Put(mesh, material, 1.2f).SetOverride("_Share", 0);
        Put(mesh, material, 0, 1.1f).SetOverride("_A", Color.Green);
        Frames(1);
        Assert.Equal(("ff0000", "0000ff", "000000", "ffff00"), (ColorAt(-1.2f), ColorAt(0), ColorAt(1.2f), ColorAt(0, 1.1f)));
        Assert.Equal(3, GlPainter.DrawCalls);
    }

    [PictureFact]
    public void OnSlowMachinesTheProcessorColoursEvenThingsAtTheirCorners()
    {
        // The tint takes the blue away, and step makes red 0 on the left half and 1 on the right.
        // Computed for each pixel, a point on the left is thus pure green.
        const string Halves = "vertex:\nvoid tint(inout vec4 color) { color.b = 0.0; }\nsurface:\nvoid surface(inout Surface s) { s.color.r = step(0.0, v_local.x); s.lit = 0.0; s.haze = 0.0; }";
        Write("Shaders/Even.shader", $"even\n{Halves}");
        Write("Shaders/Uneven.shader", Halves);
        Write("Shaders/Changed.shader", "like Even\nsurface:\nvoid surface(inout Surface s) { likeSurface(s); }");
        Put(Square(), new Material(Shader.Find("Even")), -1.2f);
        Put(Square(), new Material(Shader.Find("Uneven")));
        Put(Square(), new Material(Shader.Find("Changed")), 1.2f);
        Frames(1);
        Assert.Equal(("00ff00", "00ff00", "00ff00"), (ColorAt(-1.45f), ColorAt(-0.25f), ColorAt(0.95f)));
        Shader.SetGlobalKeyword("LOW_END_DEVICE", true);
        Frames(1);
        // The points lie 0.25 left of each square's middle. Coloured at the corners, red runs from
        // 0 at the left edge to 1 at the right, so it is 0.25 there, or 40 in hex. The two shaders
        // without the word "even" of their own stay exact, also the one that is like Even but
        // brings its own surface.
        Assert.Equal((GraphicsFacts.IsProcessor ? "40ff00" : "00ff00", "00ff00", "00ff00"), (ColorAt(-1.45f), ColorAt(-0.25f), ColorAt(0.95f)));
    }

    [PictureFact]
    public void MirroredThingsTurnTheirOutsideToTheCamera()
    {
        // Red stands for a normal that points towards the camera, blue for one that points away
        // from it.
        Write("Shaders/Sides.shader", "surface:\nvoid surface(inout Surface s) { s.color = vec3(max(-s.normal.z, 0.0), 0.0, max(s.normal.z, 0.0)); s.lit = 0.0; s.haze = 0.0; }");
        var (mesh, material) = (Square(), new Material(Shader.Find("Sides")));
        foreach (var side in new[] { 1, -1 })
        {
            var thing = Put(mesh, material, side);
            // A scale of -1 in x reverses the order in which the corners go round. If the painter
            // didn't allow for that, the mirrored square would be missing or show its back.
            thing.Transform.LocalScale = new Vector3(side, 1, 1);
        }
        Frames(2);
        Assert.Equal(("ff0000", "ff0000"), (ColorAt(1), ColorAt(-1)));
    }

    [PictureFact]
    public void WhatACameraDrewStaysWhenItsTextureIsShownInAnotherWay()
    {
        var eye = Make<Camera>("Eye");
        (eye.Clear, eye.Background, eye.Target, eye.ComponentEnabled) = (CameraClear.Color, Color.Green, new RenderTexture(8, 8), false);
        // Far above the square, the eye sees nothing but its green background. It is disabled, so
        // it draws when Render is called and not by itself with the frame.
        eye.Transform.Position = Vector3.Up * 50;
        var screen = new Material(Shader.Find("Unlit"));
        screen.SetTexture("_MainTex", eye.Target);
        Put(Square(), screen);
        Frames(1);
        eye.Render();
        // The filter changes after the eye has drawn. Making the texture anew for it would lose
        // the green, and no second Render would bring it back.
        eye.Target.Filter = TextureFilter.Point;
        Frames(1);
        Assert.Equal("00ff00", ColorAt(0));
    }

    [PictureFact]
    public void AStrokeOfABrushIsSeenOnWhatItIsPaintedOn()
    {
        var (sheet, brush) = (new RenderTexture(8, 8) { Filter = TextureFilter.Point }, new Engine.Drawing.Texture(1, 1) { Pixels = { [0] = Color.Red } });
        sheet.Clear(Color.Green);
        var screen = new Material(Shader.Find("Unlit"));
        screen.SetTexture("_MainTex", sheet);
        Put(Square(), screen);
        // The sheet is shown once before the stroke, so the paint has to reach a texture that is
        // already in use.
        Frames(1);
        // Centred at (4, 4) and 8 by 2 in size, the stroke covers the full width and the rows from
        // 3 to 5. On the square that is from -0.125 to 0.125, so the points at 0.3 and -0.3 stay
        // green.
        sheet.Paint(brush, new Vector2(4, 4), new Vector2(8, 2), 0, Color.White);
        Frames(1);
        Assert.Equal("00ff00 ff0000 00ff00", $"{ColorAt(0, 0.3f)} {ColorAt(0)} {ColorAt(0, -0.3f)}");
    }

    [PictureFact]
    public void ACameraDrawsIntoANewTextureWhatHasOnlyJustCome()
    {
        Frames(1);
        var eye = Make<Camera>("Eye");
        (eye.Clear, eye.Background, eye.Target, eye.ComponentEnabled, eye.IsOrthographic, eye.OrthographicSize) = (CameraClear.Color, Color.Green, new RenderTexture(8, 8), false, true, 0.2f);
        eye.Transform.Position = new Vector3(0, 50, -3);
        var material = new Material(Shader.Find("Unlit"));
        material.SetColor("_Color", Color.Red);
        // The square and its material come after the last frame, so Render itself has to bring
        // them to the card. At a size of 0.2 the eye sees less than the square, which fills its
        // whole picture.
        Put(Square(), material).Transform.Position = Vector3.Up * 50;
        eye.Render();
        eye.Target.ReadBack();
        // In a texture 8 wide, pixel 36 is column 4 of row 4, right beside the middle.
        Assert.Equal((Color32)Color.Red, eye.Target.Pixels[36]);
    }

    [PictureFact]
    public void WhatADroppedRenderTextureTookIsFreed()
    {
        var gl = GL.GetApi(Window.Graphics!.GetFunction);
        var frame = DrawOnce(gl);
        Assert.True(gl.IsFramebuffer(frame));
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // Finalizers run on a thread of their own, while OpenGL calls need the thread that has the
        // context. The framebuffer is therefore expected to be gone after a further frame, not
        // right after the collection.
        Frames(1);
        Assert.False(gl.IsFramebuffer(frame));
    }

    /// <summary>
    /// The half transparent red square is tried in three looks: blended, without writing depth, and
    /// with no settings at all. The sky must neither cover it nor be missing behind it.
    /// </summary>
    [PictureTheory]
    [InlineData("queue 2000\nblend Alpha")]
    [InlineData("queue 2000\ndepth Read")]
    [InlineData("")]
    public void TheSkyIsBehindEverything(string look)
    {
        (Camera.IsOrthographic, Camera.Clear, Camera.FieldOfView) = (false, CameraClear.Sky, 34);
        Camera.Transform.Rotation = Quaternion.FromEuler(-30, 0, 0);
        Frames(1);
        var sky = ColorAt(0);
        Write("Shaders/Smoke.shader", look + "\nsurface:\nvoid surface(inout Surface s) { s.color = vec3(1.0, 0.0, 0.0); s.alpha = 0.5; s.lit = 0.0; s.haze = 0.0; }");
        var smoke = Put(Square(), new Material(Shader.Find("Smoke")));
        smoke.Transform.SetPose(Camera.Transform.Forward * 5, Camera.Transform.Rotation);
        Frames(1);
        // Blended at an alpha of 0.5, half of the sky's blue remains, for instance 100 of 200.
        // Without blending none does: dividing by int.MaxValue gives 0 for a value up to 255.
        var blue = Convert.ToInt32(sky[4..], 16) / (look.Contains("Alpha", StringComparison.Ordinal) ? 2 : int.MaxValue);
        Assert.InRange(Convert.ToInt32(ColorAt(0)[4..], 16), blue - 2, blue + 2);
        // Beside the square the sky must still be there. It isn't the same blue everywhere, so a
        // difference below 40 is allowed.
        Assert.Equal(sky, ColorAt(1.4f), (a, b) => Math.Abs(Convert.ToInt32(a[4..], 16) - Convert.ToInt32(b[4..], 16)) < 40);
    }

    [PictureFact]
    public void ChangingShapesLeaveNoGarbage()
    {
        var emitter = Make<ParticleEmitter>();
        emitter.SharedMaterials.Add(new Material(Shader.Find("Puff")));
        (emitter.Rate, emitter.Lifetime) = (0, new Vector2(100, 100));
        // With a rate of 0 and a lifetime of 100, the hundred particles of Emit are meant to stay
        // for the whole measurement.
        emitter.Transform.Position = new Vector3(0, 0, 5);
        emitter.Emit(100);
        var line = Make<LineRenderer>();
        line.SharedMaterials.Add(emitter.SharedMaterials[0]);
        line.Points.AddRange([new(-1, 0, 5), new(0, 1, 5), new(1, 0, 5)]);
        Shader.SetGlobalKeyword("LOW_END_DEVICE", true);
        // These frames let lists and buffers grow to their size first, so that what is allocated
        // once isn't counted.
        Frames(60);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        // The mean over 100 frames may be up to 500 bytes, counted on this thread alone. The
        // particles and the line share one material, hence the single call.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 100, 0, 500);
        Assert.Equal(1, GlPainter.DrawCalls);
    }

    [PictureFact]
    public void WhatGoesToTheCardIsCounted()
    {
        Frames(2);
        var (buffers, changes) = (GraphicsFacts.Buffers, GraphicsFacts.TargetChanges);
        // One that changes has buffers of its own: for places, directions, coordinates and triangles.
        var mesh = Square();
        mesh.Restlessness = int.MaxValue;
        Put(mesh, new Material(Shader.Find("Unlit")));
        Frames(1);
        // A square has 4 corners of 12 + 12 + 16 bytes, which is 160, and 6 indices of 2 bytes,
        // which is 12. That makes 172 more bytes in 4 more buffers.
        Assert.Equal((buffers.Count + 4, buffers.Bytes + 4 * (12 + 12 + 16) + 6 * 2), GraphicsFacts.Buffers);
        Assert.Equal(((3, 4L * (12 + 12 + 16)), (1, 6 * 2L)), (GraphicsFacts.NewVertices, GraphicsFacts.NewIndices));
        // The mesh may change but didn't, so the second frame must upload nothing.
        Frames(1);
        Assert.Equal(((0, 0L), (0, 0L), changes), (GraphicsFacts.NewVertices, GraphicsFacts.NewIndices, GraphicsFacts.TargetChanges));

        // There and back.
        var other = Make<Camera>();
        (other.Order, other.Target) = (-1, new RenderTexture(8, 8));
        Frames(1);
        Assert.Equal(changes + 2, GraphicsFacts.TargetChanges);
    }

    [PictureFact]
    public void WhatIsNewComesBitByBit()
    {
        var painter = (GlPainter)Picture.Painter!;
        // The budget must be set before the squares are put. It is small enough that the five of
        // them don't all arrive in one frame.
        painter.UploadBudget = 600;
        Write("Shaders/Many.shader", ManyColors);
        var material = new Material(Shader.Find("Many"));
        for (var i = 0; i < 5; i++)
        {
            Put(Square(), material);
        }
        var drawn = new (int Triangles, bool IsWhole)[4];
        for (var frame = 0; frame < drawn.Length; frame++)
        {
            Frames(1);
            drawn[frame] = (GlPainter.Triangles, Picture.IsWhole);
        }
        // A square has two triangles, so two squares come in the first frame, two in the second
        // and the last one in the third. IsWhole turns true with that one, and the fourth frame
        // shows that it stays so.
        Assert.Equal([(4, false), (8, false), (10, true), (10, true)], drawn);
        // Nobody draws a picture of its own again.
        for (var i = 0; i < 5; i++)
        {
            Put(Square(), material);
        }
        Camera.All[0].Render();
        // The count still holds the 10 triangles of the last frame. The camera drawn by hand adds
        // all ten squares at once, 20 triangles, whatever the budget says.
        Assert.Equal(10 + 20, GlPainter.Triangles);
    }

    [PictureFact]
    public void AllShadersOfTheGameWork()
    {
        var mesh = Square();
        foreach (var path in ContentFiles.FindFolder("Shaders"))
        {
            var shader = Shader.Find(path["Shaders/".Length..])!;
            // The name has to lead back to the file, so a shader that merely stands in for a
            // missing one would be noticed.
            Assert.Equal(path, "Shaders/" + shader.Name);
            Put(mesh, new Material(shader));
        }
        // Set before the first frame, so that the shaders are drawn with these keywords on.
        Shader.SetGlobalKeyword("VEHICLE_MUD", true);
        Shader.SetGlobalKeyword("USE_FRESNEL", true);
        Frames(1);
        Assert.Empty(Complaints);
        // Without this, an empty folder would pass too, since nothing drawn means no complaints.
        Assert.True(GlPainter.DrawCalls > 15);
    }

    // The colours that a square in the middle has at its left, right, lower and upper edge.
    [PictureTheory]
    [InlineData("Roded Studios/Clip Height Alpha", "_PositionTop=0.2 _PositionBottom=-0.2", "ffffff ffffff 000000 000000")]
    [InlineData("Roded Studios/Clip Width Alpha", "_PositionTop=-0.2 _PositionBottom=1", "000000 ffffff ffffff ffffff")]
    [InlineData("Bar", "_PositionLeft=-1 _PositionRight=0.2", "ffffff 000000 ffffff ffffff")]
    [InlineData("Reveal", "_RevealRadius=0.7 _RevealPoint=-0.5 _Color=0", "ffffff 000000 ffffff ffffff")]
    [InlineData("WhiteFlash", "", "ffffff ffffff ffffff ffffff")]
    public void ShadersShowWhatTheirValuesSay(string shader, string values, string colors)
    {
        var material = new Material(Shader.Find(shader));
        foreach (var value in values.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Each pair is a name and a number, read the same whatever the language of the
            // machine. An empty text has no pairs and leaves the material as it is.
            var (name, number) = (value.Split('=')[0], float.Parse(value.Split('=')[1], CultureInfo.InvariantCulture));
            // The number goes into x and 1 into w, so "_Color=0" is an opaque black. For Reveal,
            // the point is (-0.5, 0) and the radius 0.7: the left sample is 0.1 away and white,
            // the right one 0.9 and black, the upper and lower about 0.64 and white.
            material.SetVector(name, new Vector4(number, 0, 0, 1));
        }
        Put(Square(), material);
        Frames(1);
        Assert.Equal(colors, $"{ColorAt(-0.4f)} {ColorAt(0.4f)} {ColorAt(0, -0.4f)} {ColorAt(0, 0.4f)}");
    }

    [PictureFact]
    public void AMaterialTooManyIsLaidOverAllParts()
    {
        var mesh = Square();
        // Each triangle is a part of its own. The first two materials belong to the parts and are
        // red; the third has no part left and is laid over both.
        mesh.Triangles = [[0, 1, 2], [0, 2, 3]];
        Write("Shaders/Many.shader", ManyColors);
        var renderer = Put(mesh, new Material(Shader.Find("Many")));
        renderer.SharedMaterials.Add(renderer.SharedMaterials[0]);
        renderer.SharedMaterials.Add(new Material(Shader.Find("WhiteFlash")));
        Frames(1);
        // The points lie on either side of the diagonal from lower left to upper right, so both
        // parts are tested.
        Assert.Equal(("ffffff", "ffffff"), (ColorAt(-0.3f, 0.3f), ColorAt(0.3f, -0.3f)));
    }

    [PictureFact]
    public void BlendShapesFollowTheMeshThatIsWorn()
    {
        var mesh = Square();
        mesh.BlendShapes = [new BlendShape("Still", new Vector3[4], null), new BlendShape("Up", [.. Array.ConvertAll(Corners, static _ => Vector3.Up)], null)];
        var renderer = Make<SkinnedRenderer>();
        (renderer.Mesh, renderer.Transform.Position) = (mesh, new Vector3(0, 0, 5));
        renderer.SharedMaterials.Add(new Material(Shader.Find("Unlit")));
        // With a weight of 1 the square moves up by one whole unit: the middle becomes empty, and
        // the point at (0, 1) is covered.
        renderer.SetBlendShape(renderer.BlendShapeIndex("Up"), 1);
        Frames(1);
        Assert.Equal(("000000", "ffffff"), (ColorAt(0), ColorAt(0, 1)));

        mesh.Colors = [.. Array.ConvertAll(Corners, static _ => (Color32)Color.Red)];
        mesh.MarkChanged();
        Frames(1);
        Assert.Equal("ff0000", ColorAt(0, 1));

        var plain = Square();
        // The new mesh has just the shape that doesn't move, so the weight set for the second one
        // has nothing to act on. The square must appear unmoved and without a complaint.
        plain.BlendShapes = [mesh.BlendShapes[0]];
        renderer.Mesh = plain;
        Frames(1);
        Assert.Equal(("ffffff", "000000"), (ColorAt(0), ColorAt(0, 1)));
        Assert.Empty(Complaints);
    }

    [PictureFact]
    public void ValuesForAllChangeTheLight()
    {
        // The ground, seen from above.
        var ground = Put(Square(), new Material(Shader.Find("Clay")), 0, 0, 0);
        ground.Transform.SetPose(Vector3.Zero, Quaternion.FromEuler(90, 0, 0));
        ground.Transform.LocalScale = Vector3.One * 3;
        Camera.Transform.SetPose(new Vector3(0, 5, 0), Quaternion.FromEuler(90, 0, 0));
        // Each call draws a frame of its own, so values set between two calls show in the second.
        int plain = Light(0), edge = Light(1.2f);
        Shader.SetGlobal("_CharacterPositions", [new Vector4(0, 0, 0, 0.65f), default, default, default, default]);
        // The place at the origin has 0.65 as its fourth number. The ground there gets darker by
        // at least 15 but not black, while the point 1.2 away stays exactly the same.
        Assert.InRange(Light(0), 100, plain - 15);
        Assert.Equal(edge, Light(1.2f));
        Shader.SetGlobal("_AmbientStrength", 0.3f);
        Assert.InRange(Light(1.2f), 0, edge - 10);

        static int Light(float x)
        {
            Frames(1);
            // Reads the last two hex digits, the blue part, as a measure of brightness.
            return int.Parse(ColorAt(x)[4..], NumberStyles.HexNumber);
        }
    }

    [PictureFact]
    public void TheWorldThrowsNoShadowsIntoTheInterface()
    {
        var eye = Make<Camera>("Eye");
        (eye.Order, eye.LayerMask, Camera.LayerMask) = (-1, 1, 1 << 6);
        Make<SunLight>("Sun");
        Put(Square(), new Material(Shader.Find("Clay"))).SceneObject.Layer = 6;
        Frames(1);
        var lit = ColorAt(0);
        // This square is in the eye's layer and stands nearer than the lit one. Neither it nor its
        // shadow may change what the main camera draws afterwards.
        Put(Square(), new Material(Shader.Find("Clay")), z: 3).CastsShadows = true;
        Frames(1);
        Assert.Equal(lit, ColorAt(0));
    }

    [PictureFact]
    public void OnlyWhatThrowsItsShadowIntoThePictureIsDrawnForIt()
    {
        // Down on the ground, with the sun behind.
        (Camera.IsOrthographic, Camera.FieldOfView) = (false, 40);
        Camera.Transform.SetPose(new Vector3(0, 5, 0), Quaternion.FromEuler(90, 0, 0));
        Make<SunLight>("Sun").Transform.Rotation = Quaternion.FromEuler(45, 0, 0);
        var ground = Put(Square(), new Material(Shader.Find("Clay")), z: 0);
        (ground.Transform.Rotation, ground.Transform.LocalScale) = (Quaternion.FromEuler(90, 0, 0), Vector3.One * 20);
        Frames(1);
        var (lit, alone) = (ColorAt(0), GlPainter.DrawCalls);

        // The sun shines down at 45 degrees, so a shadow moves forward by as much as it falls.
        // From (0, 3, -3) it lands at the origin, in the middle of the picture. The roof itself is
        // out of sight, so the one additional call is for its shadow.
        var roof = Put(Square(), new Material(Shader.Find("Clay")), y: 3, z: -3);
        (roof.Transform.Rotation, roof.CastsShadows) = (Quaternion.FromEuler(90, 0, 0), true);
        Frames(1);
        Assert.NotEqual(lit, ColorAt(0));
        Assert.Equal(alone + 1, GlPainter.DrawCalls);

        // From here the shadow lands at z = 6, while the camera sees the ground up to about 5 *
        // tan(20°) = 1.8. The roof must then cost no call at all.
        roof.Transform.Position = new Vector3(0, 3, 3);
        Frames(1);
        Assert.Equal((lit, alone), (ColorAt(0), GlPainter.DrawCalls));
    }

    [PictureFact]
    public void ThingsOfOneLookAreOneCallWhereverTheyGo()
    {
        (Camera.IsOrthographic, Camera.FieldOfView) = (false, 2 * MathF.Atan(0.3f) / Maths.RadiansPerDegree);
        var look = new Material(Shader.Find("Unlit"));
        var things = new List<MeshRenderer>();
        // Three meshes with colours of their own but one material. Half the picture is 5 * 0.3 =
        // 1.5 high at a distance of 5, so a square moved up by 1 still has its middle in view.
        foreach (var (x, color) in ((float, Color)[])[(-1, Color.Red), (0, Color.Blue), (1, Color.Green)])
        {
            var mesh = Square();
            mesh.Colors = [.. Array.ConvertAll(Corners, _ => (Color32)color)];
            things.Add(Put(mesh, look, x));
        }
        Frames(1);
        var together = GlPainter.DrawCalls;
        Assert.Equal("rbg", Hues((-1, 0), (0, 0), (1, 0)));

        things[1].Transform.Position = new Vector3(0, 1, 5);
        Frames(1);
        Assert.Equal("r-b", Hues((-1, 0), (0, 0), (0, 1)));

        // Each thing keeps a colour of its own.
        things[1].SetOverride("_Color", new Vector4(1, 0, 0, 1));
        Frames(1);
        // The red override is multiplied with the blue of the corners, which gives black, so the
        // third place reads as "-". The number of calls must not grow for it.
        Assert.Equal((together, "r--"), (GlPainter.DrawCalls, Hues((-1, 0), (0, 0), (0, 1))));
        Destroy(things[0].SceneObject);
        Destroy(things[1].SceneObject);
        Frames(2);
        // One square left takes as many calls as three did, so the three were drawn together.
        Assert.Equal((together, "-g"), (GlPainter.DrawCalls, Hues((-1, 0), (1, 0))));

        // Seen through the air.
        static string Hues(params (float X, float Y)[] places)
            => string.Concat(places.Select(static place => ColorAt(place.X, place.Y) is var color && color[0] == 'f' ? 'r' : color[2] == 'f' ? 'g' : color[4] == 'f' ? 'b' : '-'));
    }

    [PictureFact]
    public void FiguresOfOneLookAreOneCallHoweverTheyStand()
    {
        var look = new Material(Shader.Find("Unlit"));
        var arms = new List<Transform>();
        foreach (var (x, color) in ((float, Color)[])[(-1.2f, Color.Red), (1.2f, Color.Blue)])
        {
            // The left half follows the body, the right one the arm.
            var mesh = Square();
            mesh.Colors = [.. Array.ConvertAll(Corners, _ => (Color32)color)];
            // A corner gives its full weight to one bone: 0 for the left ones, 1 for the right
            // ones.
            mesh.Weights = [.. Array.ConvertAll(Corners, static corner => new BoneWeights { Bone0 = corner.X < 0 ? 0 : 1, Weight0 = 1 })];
            mesh.BindPoses = [Matrix.Identity, Matrix.Identity];
            var figure = Make<SkinnedRenderer>();
            (figure.Mesh, figure.CastsShadows, figure.Transform.Position) = (mesh, false, new Vector3(x, 0, 5));
            figure.SharedMaterials.Add(look);
            var arm = new SceneObject("Arm", figure.Transform).Transform;
            figure.Bones = [figure.Transform, arm];
            arms.Add(arm);
        }
        Frames(1);
        Assert.Equal((1, "ff0000", "000000", "0000ff"), (GlPainter.DrawCalls, ColorAt(-1.2f), ColorAt(0), ColorAt(1.2f)));

        // One arm stretches to the middle; the other stays as it is.
        arms[0].LocalPosition = Vector3.Right;
        Frames(1);
        // The right edge of the first figure goes from -0.7 to 0.3, so its red now covers the
        // middle. The second still ends at 1.7; had it taken over the first one's arm, blue would
        // be seen at 1.8.
        Assert.Equal((1, "ff0000", "0000ff", "000000"), (GlPainter.DrawCalls, ColorAt(0), ColorAt(1.2f), ColorAt(1.8f)));
    }

    [PictureFact]
    public void SeeThroughThingsOfOneLookAreOneCallUnlessAnotherIsInTheWay()
    {
        Write("Shaders/Pane.shader", "blend Alpha\ntexture _MainTex white\nsurface:\nvoid surface(inout Surface s) { s.color *= texture(_MainTex, vec2(0.5)).rgb; s.lit = 0.0; s.haze = 0.0; }");
        var (red, blue) = (Pane(Color.Red), Pane(Color.Blue));
        Put(Square(), red, -1.2f, z: 7);
        var between = Put(Square(), blue, z: 6);
        Put(Square(), red, 1.2f, z: 5);
        Frames(1);
        // From far to near the order is red, blue, red. The blue pane touches neither of the
        // others, so the near red one may be drawn early, together with the far one.
        Assert.Equal((2, "ff0000", "0000ff", "ff0000"), (GlPainter.DrawCalls, ColorAt(-1.2f), ColorAt(0), ColorAt(1.2f)));
        between.Transform.Position = new Vector3(0.6f, 0, 6);
        Frames(1);
        // Blue now reaches from 0.1 to 1.1 and lies behind the near red pane, which begins at 0.7.
        // That one has to wait until blue is drawn, which takes a third call.
        Assert.Equal((3, "0000ff", "ff0000"), (GlPainter.DrawCalls, ColorAt(0.4f), ColorAt(1)));
        between.Transform.Position = new Vector3(-0.6f, 0, 6);
        Frames(1);
        // Now blue overlaps the far red pane instead. The near one is free to join the first call
        // again, and blue still comes after both.
        Assert.Equal((2, "0000ff", "ff0000"), (GlPainter.DrawCalls, ColorAt(-1), ColorAt(1)));

        static Material Pane(Color color)
        {
            var pane = new Material(Shader.Find("Pane"));
            pane.SetTexture("_MainTex", new Engine.Drawing.Texture(1, 1) { Pixels = { [0] = color } });
            return pane;
        }
    }

    [PictureFact]
    public void HoweverManyMeshesThereAreAllKeepTheirShape()
    {
        var look = new Material(Shader.Find("Unlit"));
        var first = Put(Square(), look);
        Frames(1);
        var crowd = Enumerable.Range(0, 1500).Select(_ => Put(Square(), look, 1.2f)).ToArray();
        Frames(1);
        // There are 1501 squares of two triangles, each with a mesh of its own, and still one
        // call.
        Assert.Equal((1, 3002), (GlPainter.DrawCalls, GlPainter.Triangles));
        Assert.Equal(("ffffff", "ffffff", "000000"), (ColorAt(0), ColorAt(1.2f), ColorAt(-1.2f)));

        // Others may take the room of those that are gone, but not that of the one that stays.
        Array.ForEach(crowd, static renderer => Destroy(renderer.SceneObject));
        // The array would keep the renderers and thereby their meshes alive, and no room would
        // become free.
        crowd = null;
        Frames(2);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Put(Square(), look, -1.2f);
        Frames(1);
        Assert.Equal(("ffffff", "000000", "ffffff"), (ColorAt(0), ColorAt(1.2f), ColorAt(-1.2f)));
    }

    [PictureFact]
    public void AFlatCameraSeesEverythingStraightOn()
    {
        Make<SunLight>("Sun").CastsShadows = false;
        Put(Square(), new Material(Shader.Find("Clay")), z: 0.4f);
        Put(Square(), new Material(Shader.Find("Clay")), x: 1.5f, z: 0.4f);
        Frames(1);
        // So close in front, the direction from the camera's place to a point would differ much
        // between x = 0 and x = 1.5. A flat camera looks the same way everywhere, so the light
        // must be equal.
        Assert.Equal(ColorAt(0), ColorAt(1.5f));

        var line = Make<LineRenderer>();
        (line.Width, line.Points) = (Curve.Constant(0.8f), [new(-1.5f, -1, 0.3f), new(-1.5f, 1, 0.3f)]);
        line.SharedMaterials.Add(new Material(Shader.Find("Unlit")));
        Frames(1);
        // The line is 0.8 wide around x = -1.5 and ends at -1.1. The points lie 0.05 inside and
        // 0.05 outside, so a ribbon turned or widened towards the camera's place would show.
        Assert.Equal(("ffffff", "000000"), (ColorAt(-1.15f), ColorAt(-1.05f)));
    }

    [PictureFact]
    public void ParticlesCanBeShapes()
    {
        var emitter = Make<ParticleEmitter>();
        emitter.SharedMaterials.Add(new Material(Shader.Find("Unlit")));
        (emitter.Rate, emitter.Shape, emitter.StartSpeed, emitter.StartSize) = (0, EmitterShape.Point, Vector2.Zero, new Vector2(2, 2));
        emitter.ParticleMesh = Square();
        emitter.ParticleMesh.Colors = [.. Array.ConvertAll(Corners, static _ => (Color32)Color.Red)];
        emitter.Transform.Position = new Vector3(0, 0, 5);
        emitter.Emit(1);
        Frames(1);
        // At a size of 2 the square reaches 1 to each side. The point (0.8, 0.8) is about 1.13
        // from the middle, so it is filled by a square but not by a round spot of that size.
        Assert.Equal(("ff0000", "ff0000", "000000"), (ColorAt(0), ColorAt(0.8f, 0.8f), ColorAt(1.2f)));
    }

    [PictureFact]
    public void FarThingsStayCoarseForACameraThatDrawsElsewhere()
    {
        (Camera.IsOrthographic, Camera.FieldOfView) = (false, 60);
        var group = Make<LodGroup>();
        var look = new Material(Shader.Find("Unlit"));
        MeshRenderer fine = Put(Square(), look, z: 20), coarse = Put(Square(), look, z: 20);
        group.Transform.Position = new Vector3(0, 0, 20);
        // At a distance of 20 and 60 degrees the view is about 23 high. A square 1 high takes some
        // 4 percent of it, far below the 0.5 that the fine level asks for.
        group.Levels = [new() { ScreenHeight = 0.5f, Renderers = [fine] }, new() { Renderers = [coarse] }];
        Camera.Effects.Add(new Elsewhere());
        Frames(1);
        Assert.Equal((false, true), (fine.IsVisible, coarse.IsVisible));
    }

    [PictureFact]
    public void WhereTheProcessorDrawsSmallThingsAreRougherButNotInStills()
    {
        var ball = Put(DrawingTests.MakeBall(), new Material(Shader.Find("Unlit")));
        ball.Transform.LocalScale *= 0.12f;
        // Also what has levels of its own, of which it shows the finest.
        Make<LodGroup>().Levels = [new() { Renderers = [ball] }, new(), new()];
        Frames(1);
        // Kept now, because the still drawn below changes the counter.
        var played = GlPainter.Triangles;
        // The rougher ball must keep its outline: empty at 0.14, filled at 0.1.
        Assert.Equal(("000000", "000000"), (ColorAt(0.14f), ColorAt(0, 0.14f)));
        Assert.NotEqual("000000", ColorAt(0.1f));
        Picture.PaintsOnlyStills = true;
        Picture.Capture();
        // On llvmpipe, which draws with the processor, the played frame may have at most 70
        // percent of the still's triangles, for instance 700 of 1000. Elsewhere it may have as
        // many. At least 24 must remain in both cases.
        Assert.InRange(played, 24, GlPainter.Triangles * (GraphicsFacts.Name.Contains("llvmpipe") ? 0.7 : 1));
    }

    /// <summary>
    /// Sends the camera into a texture while it draws and back to the screen afterwards, so that
    /// during drawing it looks like one with a target of its own.
    /// </summary>
    private sealed class Elsewhere : IPictureEffect
    {
        public void Prepare(Camera camera) => camera.Target = new RenderTexture(64, 64);

        public void Apply(Camera camera) => camera.Target = null;
    }

    /// <summary>
    /// Not inlined, so that the texture is held by this method's frame alone and can be collected
    /// once it returns. The caller gets the framebuffer's number, which keeps nothing alive.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static uint DrawOnce(GL gl)
    {
        var texture = new RenderTexture(8, 8);
        return GlTexture.Of(gl, texture).GetTarget(gl, texture);
    }
}
