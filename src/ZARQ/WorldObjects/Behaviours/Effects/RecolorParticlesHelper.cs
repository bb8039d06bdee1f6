using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>
/// Changes the colour of particles and keeps their transparency. Colours that change during a particle's life also get the
/// transparency of the new colour, unless they are set to keep their own.
/// </summary>
public class RecolorParticlesHelper : SceneComponent
{
    public static void RecolorParticleSystem(ParticleEmitter particleSystem, Color color, bool matchOpacity = true)
    {
        particleSystem.StartColor = Recolor(particleSystem.StartColor, color);
        particleSystem.Palette = particleSystem.Palette.ConvertAll(one => Recolor(one, color));
        SetGradientColor(particleSystem.ColorOverLife, color, matchOpacity);
    }

    public static void SetGradientColor(Gradient gradient, Color color, bool matchOpacity = true)
        => gradient.SetKeys([.. gradient.Keys.Select(key => new GradientKey(key.Time, color.WithAlpha(key.Color.A * (matchOpacity ? 1 : color.A))))]);

    private static Color Recolor(Color old, Color by) => by.WithAlpha(old.A);
}
