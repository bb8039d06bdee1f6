using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>A bar that fills with what lands on it.</summary>
public abstract class MeterUIHandler : UIHandler
{
    /// <summary>Covers what is not yet filled.</summary>
    [Authored]
    protected Transform m_ProgressMask;

    [Authored]
    protected Transform m_TreatTargetAnchor;

    [Authored]
    protected ParticleEmitter m_TreatHitParticles;

    /// <summary>Where treats land.</summary>
    public Vector3 TreatTarget => m_TreatTargetAnchor.Position;

    public Transform TreatTargetTransform => m_TreatTargetAnchor;

    /// <param name="ratio">From 0 to 1; a fuller one looks full.</param>
    public virtual void SetTreatProgression(float ratio)
    {
        var size = m_ProgressMask.LocalScale;
        m_ProgressMask.LocalScale = new Vector3(1 - Maths.Clamp01(ratio), size.Y, size.Z);
    }

    protected void PlayHitParticles()
    {
        m_TreatHitParticles.Transform.Position = TreatTarget;
        m_TreatHitParticles.Play();
    }
}
