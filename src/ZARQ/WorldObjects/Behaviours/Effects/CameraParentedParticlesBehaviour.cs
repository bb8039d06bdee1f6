/*
 * Hangs a transform with particles under a camera found by name, and brings it back to
 * m_ParticlesParent through Stop. A trigger either does just that stop, if m_StopOnTrigger is set,
 * or registers it with AtEnd and then moves and plays the particles.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Cameras;
using Roded.Extensions;

namespace ZARQ.WorldObjects;

/// <summary>Lets particles move along with a camera, such as snow or petals.</summary>
public class CameraParentedParticlesBehaviour : SelfTriggeringBehavior
{
    public const string GAMEPLAY_CAMERA_NAME = "GameplayCamera";

    [Authored]
    protected string m_CameraName = GAMEPLAY_CAMERA_NAME;

    /// <summary>The parent of the particles while the state is off.</summary>
    [Authored]
    protected Transform m_ParticlesParent;

    [Authored]
    protected Transform m_ParticlesToMove;

    [Authored]
    protected List<ParticleEmitter> m_ParticleSystems = [];

    [Authored]
    protected bool m_StopOnTrigger;

    [Authored]
    protected bool m_PlayParticlesOnTrigger;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_StopOnTrigger)
        {
            Stop();
            return;
        }
        // Registered before the camera is looked up, so the emitters are also stopped at the end
        // if no camera was found.
        AtEnd(Stop);
        if (CameraManager.Existing?[m_CameraName] is { } camera && Alive(camera))
        {
            Hang(camera.Transform);
        }
        // Doesn't depend on the camera: without one the particles play where they are.
        if (m_PlayParticlesOnTrigger)
        {
            m_ParticleSystems.ForEach(static particles => IfAlive(particles)?.Play());
        }
    }

    private void Stop()
    {
        if (Alive(m_ParticlesParent))
        {
            Hang(m_ParticlesParent);
        }
        m_ParticleSystems.ForEach(static particles => IfAlive(particles)?.Stop());
    }

    private void Hang(Transform parent)
    {
        if (Alive(m_ParticlesToMove))
        {
            // The parent is changed first, so that the reset on the next step places the particles
            // at the new parent.
            m_ParticlesToMove.SetParent(parent);
            m_ParticlesToMove.SetIdentity();
        }
    }
}
