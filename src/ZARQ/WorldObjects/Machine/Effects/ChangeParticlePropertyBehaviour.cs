using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Gives particles other colours.</summary>
public class ChangeParticlePropertyBehaviour : WorldObjectBehavior
{
    [Authored]
    protected List<ParticleEmitter> m_ParticleSystems = [];

    /// <summary>Must be on for the colour to change.</summary>
    [Authored]
    protected bool m_ChangeColor;

    [Authored]
    protected bool m_ChangeStartColor;

    /// <summary>Each particle gets a random colour from this gradient.</summary>
    [Authored]
    protected Gradient m_StartColor = new();

    /// <summary>Only used if the start colour doesn't change.</summary>
    [Authored]
    protected bool m_ChangeColorOverLifetime;

    [Authored]
    protected Gradient m_ColorOverLifetime = new();

    /// <summary>Only used if neither of the other colours changes.</summary>
    [Authored]
    protected bool m_ChangeColorBySpeed;

    [Authored]
    protected Gradient m_ColorBySpeed = new();

    public bool ChangeStartColor => m_ChangeColor && m_ChangeStartColor;

    public bool ChangeColorOverLifetime => m_ChangeColor && m_ChangeColorOverLifetime;

    public Gradient StartColor
    {
        set => m_StartColor = value;
    }

    public Gradient ColorOverLifetime
    {
        set => m_ColorOverLifetime = value;
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        foreach (var particles in m_ParticleSystems.Where(Alive))
        {
            if (ChangeStartColor)
            {
                particles.Palette = [.. m_StartColor.Keys.Select(static key => key.Color)];
            }
            else if (ChangeColorOverLifetime)
            {
                particles.ColorOverLife = m_ColorOverLifetime;
            }
            else if (m_ChangeColor && m_ChangeColorBySpeed)
            {
                particles.ColorBySpeed = m_ColorBySpeed;
            }
        }
    }
}
