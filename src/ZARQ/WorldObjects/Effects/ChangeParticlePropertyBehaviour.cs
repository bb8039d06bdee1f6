/*
 * Holds two gradients for particles; both change flags are constantly false, whatever the
 * gradients contain.
 */
using Engine.Numbers;

namespace ZARQ.WorldObjects;

/// <summary>Gives particles other colours.</summary>
public class ChangeParticlePropertyBehaviour : WorldObjectBehavior
{
    public Gradient m_ColorOverLifetime = new();
    public Gradient m_StartColor = new();

    public bool ChangeColorOverLifetime => false;

    public bool ChangeStartColor => false;
}
