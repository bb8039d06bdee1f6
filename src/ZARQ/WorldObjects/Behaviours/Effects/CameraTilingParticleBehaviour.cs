/*
 * Holds on to a camera from a trigger until deactivation or a stopping trigger. In each late
 * update the emitters, or their common parent, take the camera's pose, and Tile then wraps their
 * particles into a rectangle on the ground plane round the emitter. Playing and stopping are left
 * to the base class.
 */
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;

namespace ZARQ.WorldObjects;

/// <summary>Fills the air round a camera with few particles: one that leaves the camera's surroundings comes in again on the other side.</summary>
public class CameraTilingParticleBehaviour : WorldObjectParticleBehaviour
{
    public const string GAMEPLAY_CAMERA_NAME = "GameplayCamera";

    [Authored]
    protected string m_CameraName = GAMEPLAY_CAMERA_NAME;

    /// <summary>Carries all of them; without it each goes along by itself.</summary>
    [Authored]
    protected Transform m_ParticlesParent;

    private Camera m_Camera;

    public override void LateUpdateBehaviour(float deltaTime)
    {
        base.LateUpdateBehaviour(deltaTime);
        UpdatePositions();
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_Camera = null;
    }

    protected override void DoTrigger()
    {
        // A camera that is still alive is kept and not looked up again. A stopping trigger sets
        // null, which makes UpdatePositions do nothing.
        m_Camera = m_StopOnTrigger ? null : IfAlive(m_Camera) ?? CameraManager.Existing?[m_CameraName];
        // Done before the base class plays the emitters, so that they start at the camera and not
        // where they were left.
        UpdatePositions();
        base.DoTrigger();
    }

    private void UpdatePositions()
    {
        if (!Alive(m_Camera))
        {
            return;
        }
        var eye = m_Camera.Transform;
        IfAlive(m_ParticlesParent)?.SetPose(eye.Position, eye.Rotation);
        foreach (var particles in m_ParticleSystems)
        {
            if (Alive(particles) && particles.IsAlive)
            {
                if (!Alive(m_ParticlesParent))
                {
                    particles.Transform.SetPose(eye.Position, eye.Rotation);
                }
                Tile(particles);
            }
        }
    }

    private static void Tile(ParticleEmitter particles)
    {
        var (width, depth) = (particles.ShapeSize.X, particles.ShapeSize.Y);
        // The height is taken out so that a tilted camera doesn't tilt the rectangle. Looking
        // straight up or down leaves no direction, and tiling is skipped.
        var ahead = (particles.Transform.Forward with { Y = 0 }).Normalized;
        if (width <= 0 || depth <= 0 || ahead == Vector3.Zero)
        {
            return;
        }
        var right = Vector3.Cross(Vector3.Up, ahead);
        // The corner from which both distances are measured, so that the emitter is in the middle.
        // With a width of 10, a particle 6 along right from the middle is 11 from the corner;
        // Repeat makes that 1, which is 4 on the other side of the middle.
        var corner = particles.Transform.Position - right * (width / 2) - ahead * (depth / 2);
        foreach (ref var particle in particles.Particles)
        {
            var place = particles.IsInWorldSpace ? particle.Position : particles.Transform.ToWorld(particle.Position);
            var tiled = corner + right * Maths.Repeat(Vector3.Dot(right, place - corner), width) + ahead * Maths.Repeat(Vector3.Dot(ahead, place - corner), depth);
            // The sum above follows only the two level directions, so the particle's own height
            // has to be put back.
            tiled.Y = place.Y;
            particle.Position = particles.IsInWorldSpace ? tiled : particles.Transform.ToLocal(tiled);
        }
    }
}
