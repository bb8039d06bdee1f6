/*
 * Pins down the extension methods on engine objects: transforms, layers, cameras, renderers,
 * meshes, textures, interface events, scenes, bounds and light probes. Each test builds its own
 * small objects, through Place for bare transforms or through the inherited Make for components,
 * calls the extension and compares the result with values worked out by hand. Several tests also
 * fix the parameter name in the exception, which depends on the order in which arguments are
 * checked.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Extensions;

namespace Roded.Tests.Extensions;

public sealed class EngineObjectExtensionsTests : RodedTest
{
    /// <summary>
    /// Without a parent the object stands at the top of the scene.
    /// </summary>
    private static Transform Place(string name, Transform parent = null) => new SceneObject(name, parent).Transform;

    [Fact]
    public void Objects_snap_onto_their_parents()
    {
        var parent = Place("Parent");
        parent.SetPose(new Vector3(3, 4, 5), Quaternion.FromEuler(10, 20, 30));
        var child = Place("Child", parent);
        // Position, rotation and scale are all moved off their defaults, so SetIdentity has to
        // reset each of the three for the check to pass.
        child.SetLocalPose(Vector3.One, Quaternion.FromEuler(0, 90, 0));
        child.LocalScale = new Vector3(2, 3, 4);
        child.SetIdentity();
        Assert.True(child.Position == parent.Position && child.Rotation == parent.Rotation && child.LocalScale == Vector3.One);
    }

    [Fact]
    public void Sizes_are_set_in_the_world()
    {
        var parent = Place("Parent");
        parent.LocalScale = new Vector3(2, 4, 8);
        var child = Place("Child", parent);
        // The parent's scale is divided out on each axis: 4 / (2, 4, 8) gives (2, 1, 0.5).
        child.SetLossyScale(Vector3.One * 4);
        Assert.True(child.LocalScale == new Vector3(2, 1, 0.5f));
        // From a local scale of zero the parent is not divided out: asking for 1 gives a local
        // scale of 1, not (0.5, 0.25, 0.125).
        child.LocalScale = Vector3.Zero;
        child.SetLossyScale(Vector3.One);
        Assert.True(child.LocalScale == Vector3.One);
    }

    [Fact]
    public void Parts_of_a_tree_are_found_by_name()
    {
        var root = Place("Root");
        var arm = Place("ArmBone", root);
        var hand = Place("HandBone", arm);
        // The list starts with an entry to show that results are appended and what was there is
        // kept. The name needs to match only in part, and by default its case counts.
        List<Transform> found = [root];
        root.FindChildrenByName(found, "Bone");
        Assert.Equal([root, arm, hand], found);
        root.FindChildrenByName(found, "bone");
        Assert.Equal(3, found.Count);
        root.FindChildrenByName(found, "bone", ignoreCase: true);
        Assert.Equal([root, arm, hand, arm, hand], found);

        // The path leaves out the given root. With null, or with the transform itself, no such
        // root is met on the way up, so the path begins at the topmost object.
        Assert.Equal("ArmBone/HandBone", hand.GetRelativePath(root));
        Assert.Equal("Root/ArmBone/HandBone", hand.GetRelativePath(null));
        Assert.Equal("Root/ArmBone", arm.GetRelativePath(arm));
    }

    [Fact]
    public void Layers_reach_the_whole_tree()
    {
        var root = Place("Root");
        var child = Place("Child", root);
        // The inactive child proves that the recursive change also reaches objects that are
        // switched off, and what lies below them.
        child.SceneObject.SetActive(false);
        var grandchild = Place("Grandchild", child);
        // SetLayer touches this object alone, so the child stays on 0. The recursive call takes a
        // layer name instead, and "IgnoreRaycast" resolves to 2.
        root.SceneObject.SetLayer(7);
        Assert.Equal((7, 0), (root.SceneObject.Layer, child.SceneObject.Layer));
        root.SceneObject.ChangeLayersRecursively("IgnoreRaycast");
        Assert.Equal((2, 2), (child.SceneObject.Layer, grandchild.SceneObject.Layer));

        // The first call adds the camera and the second must find that same one.
        Assert.Same(root.SceneObject.GetOrAddComponent<Camera>(), root.SceneObject.GetOrAddComponent<Camera>());
    }

    [Fact]
    public void What_was_destroyed_is_missing()
    {
        var gone = Place("Gone");
        // The C# reference is still there after destruction, yet the extensions must treat it like
        // null and name "self" in the exception. A plain null texture gets the same answer.
        DestroyNow(gone.SceneObject);
        Assert.Throws<ArgumentNullException>("self", () => gone.SceneObject.SetLayer(1));
        Assert.Throws<ArgumentNullException>("self", gone.SetIdentity);
        Assert.Throws<ArgumentNullException>("self", () => ((Texture)null).GetPalette());
    }

    [Fact]
    public void Cameras_find_their_place_on_the_screen_whatever_they_draw_into()
    {
        var camera = Make<Camera>();
        // The camera fills the right half of the window but draws into a square texture. Measured
        // by the texture its aspect would be 0.5; the Invariant methods must go by the window
        // instead.
        camera.Viewport = new Rect(0.5f, 0, 0.5f, 1);
        camera.Target = new RenderTexture(10, 10);
        float width = Window.Width, height = Window.Height;
        Assert.Equal(width / 2 / height, camera.GetAspectInvariant(), 4);
        // The right half runs from 0.5 to 1 of the width, so its middle is at 0.75. The 5 is the
        // depth and passes through each conversion unchanged.
        var middle = new Vector3(width * 0.75f, height / 2, 5);
        Assert.True(camera.ScreenToViewportPointInvariant(middle) == new Vector3(0.5f, 0.5f, 5));
        Assert.True(camera.ScreenToWorldPointInvariant(middle) == new Vector3(0, 0, 5));
        Assert.True(camera.WorldToScreenPointInvariant(new Vector3(0, 0, 5)) == middle);
        Assert.True(camera.ScreenPointToRayInvariant((Vector2)middle).Direction == Vector3.Forward);
    }

    [Fact]
    public void A_box_around_all_that_is_drawn_holds_the_middle_of_the_world()
    {
        var owner = Place("Owner");
        var shape = Make<MeshRenderer>("Shape", owner);
        // The vertices span 10 to 12, yet the expected box begins at zero, because the origin is
        // always included. Without children the owner has nothing drawn, which leaves a box of no
        // size.
        shape.Mesh = new Mesh { Vertices = [Vector3.One * 10, Vector3.One * 12] };
        Assert.True(shape.GetCompositeRendererBounds() is var box && box.Min == Vector3.Zero && box.Max == Vector3.One * 12);
        Assert.True(owner.GetCompositeRendererBounds(includeChildren: false).Size == Vector3.Zero);
    }

    [Fact]
    public void Materials_are_laid_over_once()
    {
        Material coat = new(null), glint = new(null);
        var renderer = Make<MeshRenderer>();
        renderer.SharedMaterials = [coat];
        // The coat is already present and glint is listed twice, so only one glint is added.
        // Removing it twice is no error either.
        renderer.AddSharedMaterials([coat, glint, glint]);
        Assert.Equal([coat, glint], renderer.SharedMaterials);
        renderer.RemoveSharedMaterials([glint, glint]);
        Assert.Equal([coat], renderer.SharedMaterials);
    }

    [Fact]
    public void Meshes_are_mirrored_and_coloured()
    {
        var mesh = new Mesh { Vertices = [Vector3.Zero, Vector3.One] };
        mesh.SetTexCoords(0, [new Vector4(0.25f, 1, 0, 0), default]);
        mesh.SetTexCoords(1, [new Vector4(0.25f, 1, 0, 0), default]);
        // Only channels 1 to 1 are mirrored, where U becomes 1 - 0.25 = 0.75. Channel 0 keeps
        // 0.25, and so does the source mesh, since the result is a copy.
        var mirrored = mesh.MirrorU(1, 1);
        Assert.Equal((0.25f, 0.75f, 0.25f), (mirrored.GetTexCoords(0)[0].X, mirrored.GetTexCoords(1)[0].X, mesh.GetTexCoords(1)[0].X));
        Assert.Throws<ArgumentOutOfRangeException>("endChannel", () => mesh.MirrorU(0, 8));
        // Both arguments are out of range here; the start channel is the one reported.
        Assert.Throws<ArgumentOutOfRangeException>("startChannel", () => mesh.MirrorU(-1, 8));

        mesh.SetVertexColors(Color.Red);
        Assert.Equal([Color.Red, Color.Red], mesh.Colors);
    }

    [Fact]
    public void Pictures_are_kept_counted_and_written()
    {
        var canvas = new RenderTexture(2, 1, "Canvas");
        canvas.Clear(Color.Red);
        // The picture is a copy, so clearing the canvas afterwards leaves it red. Two pixels of
        // one colour make a palette of one entry.
        var picture = canvas.ToTexture2D();
        canvas.Clear();
        Assert.Equal([Color.Clear], canvas.GetPalette());
        Assert.Equal([Color.Red], picture.GetPalette32());
        Assert.Throws<ArgumentOutOfRangeException>("mipLevel", () => picture.GetPalette(1));
        Assert.Equal((new Rect(0, 0, 2, 1), "Canvas"), (picture.ToSprite().Area, picture.ToSprite().Name));

        var file = Path.Combine(App.Options.UserFolder, "picture");
        picture.WriteFile(file, _ => [1, 2]);
        // An encoder that returns null leaves the earlier file as it was.
        picture.WriteFile(file, _ => null);
        Assert.Equal([1, 2], File.ReadAllBytes(file));
        Assert.Throws<ArgumentNullException>("path", () => picture.WriteFile(null, null));
    }

    [Fact]
    public void Things_of_the_interface_get_their_size()
    {
        // The cast gives a RectTransform only because the object is made with onCanvas.
        var place = new SceneObject("Panel", onCanvas: true).Transform as RectTransform;
        place.SetSize(new Vector2(30, 40));
        Assert.True(place.Rect.Size == new Vector2(30, 40));
    }

    /// <summary>Notes the events that it receives.</summary>
    private sealed class Dragged : SceneComponent, IPointerDrag
    {
        public string Heard { get; private set; } = "";

        public void OnDragStarted(PointerEvent pointer) => Heard += "start ";
        public void OnDragged(PointerEvent pointer) => Heard += "drag ";
        /// <summary>
        /// The target's name is noted to show which object the drag ended on.
        /// </summary>
        public void OnDragEnded(PointerEvent pointer) => Heard += "end " + pointer.Target.Name;
    }

    [Fact]
    public void Things_of_the_interface_are_dragged_without_a_finger()
    {
        var events = Make<EventSystem>();
        var card = Make<Dragged>("Card");
        events.SimulateDragAndDrop(card.SceneObject);
        Assert.Equal("start drag end Card", card.Heard);
        Assert.Throws<ArgumentNullException>("gameObject", () => events.SimulateDragAndDrop(null));
    }

    [Fact]
    public void Scenes_find_a_component_at_their_top()
    {
        // This camera sits on a child, and only the topmost objects are searched, so it must not
        // be found. The second camera may be made only after that check.
        Make<Camera>("Below", Place("First"));
        Assert.False(Scenes.Active.TryGetRootComponent<Camera>(out _));
        var camera = Make<Camera>("Second");
        Assert.True(Scenes.Active.TryGetRootComponent<Camera>(out var found));
        Assert.Same(camera, found);
    }

    [Fact]
    public void Boxes_know_what_they_hold()
    {
        var box = new Bounds(Vector3.One, new Vector3(2, 4, 6));
        Assert.Equal(48, box.GetVolume());
        // The box runs from (0, -1, -2) to (2, 3, 4). The inner one spans 0 to 2 and touches both
        // X faces, which still counts as inside; the next starts at -1.25 and sticks out.
        Assert.True(box.Contains(new Bounds(Vector3.One, Vector3.One * 2)));
        Assert.False(box.Contains(new Bounds(Vector3.Zero, Vector3.One * 2.5f)));
        Assert.All(Enumerable.Range(0, 50), _ => Assert.True(box.Contains(box.GetRandomPoint())));
    }

    [Fact]
    public void Lamps_light_what_faces_them()
    {
        var sun = new Lamp(LampType.Directional, Vector3.Zero, Vector3.Down, Color.Yellow);
        // The null lamp is skipped. The sun shines down, so upward faces get its full colour,
        // while downward ones come only near zero because the harmonics approximate.
        var light = default(SphericalHarmonicsL2).WithLights([null, sun], Vector3.Zero);
        Assert.True(light.Evaluate(Vector3.Up) == Color.Yellow);
        Assert.InRange(light.Evaluate(Vector3.Down).R, -0.1f, 0.1f);

        var bulb = new Lamp(LampType.Point, new Vector3(0, 0, 5), Vector3.Forward, Color.White, Intensity: 2, Range: 5);
        // The lamp stands 5 away with a range of 5, so one exactly at its range still gives light:
        // intensity 2 divided by 26.
        Assert.Equal(2 / 26f, default(SphericalHarmonicsL2).WithLight(bulb, Vector3.Zero).Evaluate(Vector3.Forward).G, 4);
        Assert.Equal("Spot", Assert.Throws<NotSupportedException>(() => light.WithLight(bulb with { Type = LampType.Spot }, Vector3.Zero)).Message);
        Assert.Throws<ArgumentNullException>("light", () => light.WithLight(null, Vector3.Zero));
    }
}
