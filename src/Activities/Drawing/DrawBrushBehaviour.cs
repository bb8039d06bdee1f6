using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A brush, with the marks, the particles and the sound that it makes.</summary>
public class DrawBrushBehaviour : BaseBrushBehaviour
{
    // In seconds: the brush goes on if the finger is lifted for no longer.
    private const float StopDelay = 0.1f;

    [Authored, Needed]
    private DrawBrushesController m_DrawBrushesController;

    [Authored, Needed]
    private Texture m_BrushTexture;

    [Authored]
    private List<ParticleEmitter> m_Particles = [];

    /// <summary>Go along with the finger.</summary>
    [Authored]
    private List<Transform> m_ParticlesAnchors = [];

    [Authored]
    private string m_DrawingSFXLoopTag = "PizzaSauceLoop_";

    [Authored]
    private string m_DrawingSFXStart = "ZARQ_Pizz_Sauce_START";

    [Authored]
    private string m_DrawingSFXLoop = "ZARQ_Pizz_Sauce_LOOP";

    [Authored]
    private string m_DrawingSFXEnd = "ZARQ_Pizz_Sauce_END";

    private readonly ManualUpdateTimer m_StopParticlesDelayTimer = new(StopDelay) { IsHandlingPauseManager = true };
    private bool m_ParticlesPlaying;
    private bool m_WaitingToStopSFX;

    public DrawBrushBehaviour() => Run(m_StopParticlesDelayTimer, StopParticles);

    public Texture BrushTexture => m_BrushTexture;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        IfAlive(m_DrawBrushesController)?.RegisterDrawBrushBehaviour(this);
        m_Particles.ForEach(static particles => IfAlive(particles)?.Stop());
    }

    public override void Dispose()
    {
        IfAlive(m_DrawBrushesController)?.UnregisterDrawBrushBehaviour(this);
        base.Dispose();
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_WaitingToStopSFX && !m_Particles.Exists(static particles => Alive(particles) && particles.IsAlive))
        {
            StopSFX();
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Alive(m_DrawBrushesController) && Alive(m_BrushTexture))
        {
            m_DrawBrushesController.SetBrush(this);
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        StopParticles();
        StopSFX();
    }

    public void OnDrawing(Vector3 position)
    {
        m_StopParticlesDelayTimer.Stop();
        if (!m_ParticlesPlaying)
        {
            m_ParticlesPlaying = true;
            m_Particles.ForEach(static particles => IfAlive(particles)?.Play());
        }
        if (AudioManager.Instance is { } audio && !audio.IsLoopingSFXPlaying(m_DrawingSFXLoopTag))
        {
            audio.PlayLoopingSFX(m_DrawingSFXLoopTag, m_DrawingSFXStart, m_DrawingSFXLoop, m_DrawingSFXEnd, 1, fadeIn: false);
        }
        m_ParticlesAnchors.ForEach(anchor => IfAlive(anchor)?.Position = position);
        m_WaitingToStopSFX = false;
    }

    public void OnStopDrawing()
    {
        if (m_ParticlesPlaying && !m_StopParticlesDelayTimer.IsStarted)
        {
            m_StopParticlesDelayTimer.Start();
        }
    }

    public void StopParticles()
    {
        m_ParticlesPlaying = false;
        m_Particles.ForEach(static particles => IfAlive(particles)?.Stop());
        m_WaitingToStopSFX = true;
    }

    public void StopSFX()
    {
        m_WaitingToStopSFX = false;
        AudioManager.Existing?.StopLoopingSFX(m_DrawingSFXLoopTag, fadeOut: false);
    }
}
