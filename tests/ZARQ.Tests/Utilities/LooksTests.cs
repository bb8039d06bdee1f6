/*
 * Checks the switch of a material between solid and transparent and the turning of colours to
 * grey, for a single colour and for a particle gradient.
 */
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using ZARQ.Utilities;

namespace ZARQ.Tests.Utilities;

public sealed class LooksTests : GameTest
{
    /// <summary>
    /// A queue of 2000 moves to 3000 and back, whereas 2450 stays put while the material still
    /// counts as transparent.
    /// </summary>
    [Theory]
    [InlineData(2000, 3000, 2000)]
    [InlineData(2450, 2450, 2450)]
    public void Solid_things_turn_to_glass_and_back(int queue, int asGlass, int backAgain)
    {
        Write("Shaders/Plain.shader", "surface:\nvoid surface(inout Surface s) { }");
        var material = new Material(Shader.Find("Plain")) { RenderQueue = queue };
        Assert.False(material.IsTransparent());

        material.SetTransparency(true, toggleDepthWrite: true);
        Assert.True(material.IsTransparent());
        Assert.Equal((asGlass, 0), (material.RenderQueue, material.GetInt("_ZWrite")));

        // With toggleDepthWrite off, _ZWrite is left alone, so it keeps the 0 from the call
        // before.
        material.SetTransparency(false, toggleDepthWrite: false);
        Assert.False(material.IsTransparent());
        Assert.Equal((backAgain, 0), (material.RenderQueue, material.GetInt("_ZWrite")));
    }

    [Fact]
    public void Glass_and_solid_things_are_never_drawn_together()
    {
        Write("Shaders/Plain.shader", "surface:\nvoid surface(inout Surface s) { }");
        // At 2450 the queue doesn't change with transparency, so the groups have to differ by
        // something else.
        Material solid = new(Shader.Find("Plain")) { RenderQueue = 2450 }, glass = solid.Copy();
        Assert.Equal(solid.Group, glass.Group);
        glass.SetTransparency(true, false);
        Assert.NotEqual(solid.Group, glass.Group);
    }

    [Fact]
    public void Colours_turn_grey()
    {
        var grey = new Color(0.6f, 0.6f, 0.6f);
        // Grey is the plain mean, (0.3 + 0.6 + 0.9) / 3 = 0.6, compared here without the alpha of
        // 0.5. The gradient's key further down must keep that alpha and its time.
        Assert.True(ColorHelper.ConvertToGrayscale(new Color(0.3f, 0.6f, 0.9f, 0.5f)) == grey);

        var particles = Make<ParticleEmitter>();
        particles.ColorOverLife = new Gradient(new GradientKey(0.25f, new Color(0.3f, 0.6f, 0.9f, 0.5f)));
        particles.AddComponent<ColorGradientUtility>().ConvertColorOverLifetime();
        var key = particles.ColorOverLife.Keys.Single();
        Assert.Equal(0.25f, key.Time);
        Assert.True(key.Color == grey.WithAlpha(0.5f));

        // Without an emitter on the object the call ends in a complaint, not an exception.
        Make<ColorGradientUtility>().ConvertColorOverLifetime();
        Assert.Contains("Particle System Not Found!", Complaints.Single());
    }
}
