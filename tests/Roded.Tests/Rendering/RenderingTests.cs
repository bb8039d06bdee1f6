/*
 * Checks the rendering components on small scenes: switching shaders, tiling by shape, shader
 * property numbers and objects meant only for editing. The tests look at the materials a renderer
 * ends up with, and whether a shared material was left untouched.
 */
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Rendering;
using Roded.Utilities;

namespace Roded.Tests.Rendering;

public sealed class RenderingTests : RodedTest
{
    [Fact]
    public void A_switched_shader_stays_and_leaves_others_alone()
    {
        Write("Shaders/Plain.shader", "color _Color #ffffff");
        Write("Shaders/Ghost.shader", "color _Color #ffffff");
        // Both renderers use this one material, the upper one twice. The switch has to reach every
        // slot, the child's too, and still leave this material on Plain.
        var shared = new Material(Shader.Find("Plain"));
        var (top, child) = (Make<MeshRenderer>("Top"), new SceneObject("Child"));
        child.Transform.SetParent(top.Transform);
        var below = child.AddComponent<MeshRenderer>();
        top.SharedMaterials = [shared, shared];
        below.SharedMaterials = [shared];
        var switcher = top.AddComponent<ShaderSwitcher>();
        (switcher.OriginalShaderName, switcher.NewShaderName, switcher.MainColor) = ("Plain", "Ghost", Color.Red);
        Frames(1);
        foreach (var material in new[] { top.SharedMaterials[0], top.SharedMaterials[1], below.SharedMaterials[0] })
        {
            Assert.Equal("Ghost", material.Shader!.Name);
            Assert.True(material.GetColor("_Color") == Color.Red);
        }
        Assert.Equal("Plain", shared.Shader!.Name);

        // The switcher keeps watching: a colour changed from outside is back to MainColor a frame
        // later.
        top.Material!.SetColor("_Color", Color.Blue);
        Frames(1);
        Assert.True(top.Material.GetColor("_Color") == Color.Red);
        // Once nothing differs, the same material must stay; a new copy in each frame would pile
        // up.
        var settled = top.Material;
        Frames(3);
        Assert.Same(settled, top.Material);
    }

    [Theory]
    [InlineData(2, 1, 1, 0.5f)]
    [InlineData(1, 4, 0.25f, 1)]
    [InlineData(3, 3, 1, 1)]
    public void A_texture_is_tiled_by_the_shape_of_its_object(float width, float height, float across, float up)
    {
        // Each side is divided by the longer one: 1 by 4 gives 0.25 across and 1 up.
        var renderer = Make<MeshRenderer>();
        renderer.SharedMaterials = [new Material(null)];
        renderer.Transform.LocalScale = new Vector3(width, height, 1);
        var ratio = renderer.AddComponent<RendererRatioToUV>();
        ratio.UseScaleInsteadOfBounds = true;
        ratio.ApplyTiling();
        Assert.Equal(new Vector2(across, up), renderer.Material!.GetTextureScale("_MainTex"));
    }

    [Fact]
    public void A_property_knows_its_number()
        => Assert.Equal(Shader.PropertyId("_Glow"), (int)new Roded.Rendering.ShaderProperty("_Glow"));

    [Fact]
    public void What_only_helps_the_builders_is_gone_in_the_game()
    {
        // The area is inactive while it is filled, so EditorOnly wakes only with SetActive. By
        // then Note and Tree are both in place, and Note has to vanish without a frame passing.
        var template = new SceneObject("Area", active: false);
        new SceneObject("Note", template.Transform).AddComponent<EditorOnly>();
        new SceneObject("Tree", template.Transform);
        template.SetActive(true);
        Assert.Equal("Tree", Assert.Single(template.Transform.Children).SceneObject.Name);
        Assert.Empty(Complaints);
    }
}
