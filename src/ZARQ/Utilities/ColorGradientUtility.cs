using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>Turns coloured gradients into grey ones. Only for people who make content; the game doesn't use it.</summary>
public sealed class ColorGradientUtility : SceneComponent
{
    [Authored]
    private Gradient m_InputColor = new();

    [Authored]
    private Gradient m_OutputColor = new();

    public void ConvertToGrayscale()
    {
        m_OutputColor.SetKeys(m_InputColor.Keys);
        ColorHelper.ConvertGradientToGrayscale(m_OutputColor);
    }

    public void ConvertColorOverLifetime()
    {
        if (GetComponent<ParticleEmitter>() is { } particles)
        {
            ColorHelper.ConvertGradientToGrayscale(particles.ColorOverLife);
            return;
        }
        EngineLog.Error("Particle System Not Found!", SceneObject);
    }
}
