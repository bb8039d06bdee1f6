using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Gives particles another colour; they stay as clear as they are.</summary>
public class RecolorParticlesHelper : SceneComponent
{
    public static void RecolorParticleSystem(ParticleEmitter particleSystem, Color color)
    {
        particleSystem.StartColor = Recolor(particleSystem.StartColor, color);
        particleSystem.Palette = particleSystem.Palette.ConvertAll(one => Recolor(one, color));
        SetGradientColor(particleSystem.ColorOverLife, color);
    }

    public static void SetGradientColor(Gradient gradient, Color color) => gradient.SetKeys([.. gradient.Keys.Select(key => new GradientKey(key.Time, Recolor(key.Color, color)))]);

    private static Color Recolor(Color old, Color by) => by.WithAlpha(old.A);
}
