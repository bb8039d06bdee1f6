using System;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Minigames.TreatReward;

/// <summary>A mouthful of the treat.</summary>
public class TRChunkController : SceneComponent, IDisposable
{
    [Authored, Needed]
    protected Transform m_VisualContainer;

    [Authored]
    protected Transform m_ShadowContainer;

    /// <summary>The place of the crumbs.</summary>
    [Authored]
    protected Transform m_ParticleAnchor;

    private ParticleEmitter m_EatenParticles;
    private bool m_IsShown;

    public Transform ParticleAnchor => m_ParticleAnchor;

    /// <param name="particles">Copied for each mouthful; there may be none.</param>
    /// <param name="isShown">Else something shows in its place how it is eaten.</param>
    public void Initialize(ParticleEmitter particles, bool isShown = true)
    {
        m_IsShown = isShown;
        if (Alive(particles))
        {
            m_EatenParticles = Instantiate(particles, m_ParticleAnchor);
        }
        SetEaten(false);
    }

    public void SetEaten(bool isEaten)
    {
        m_VisualContainer.SceneObject.SetActive(!isEaten && m_IsShown);
        IfAlive(m_ShadowContainer)?.SceneObject.SetActive(!isEaten && m_IsShown);
        if (isEaten)
        {
            IfAlive(m_EatenParticles)?.Play();
        }
    }

    public virtual void Dispose()
    {
        if (Alive(m_EatenParticles))
        {
            Destroy(m_EatenParticles.SceneObject);
        }
    }
}
