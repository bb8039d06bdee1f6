using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Audio;
using ZARQ.Culling;

namespace ZARQ.WorldObjects;

/// <summary>A ride on a whale. Each jump takes as long as the whale needs to the next ring on the water.</summary>
public sealed class WhaleRodeoMinigameBehaviour : VariableJumpRodeoMinigameBehaviour
{
    private const string AMBIENT_LOOPING_SFX_TAG = "WhaleRodeoAmbientSFX";
    private const float BLUBBO_CAMEO_DISTANCE_SQUARED = 225;

    [Authored]
    private ParticleEmitter m_OnJumpParticleSystem;

    [Authored]
    private ParticleEmitter m_WaterBurstParticleSystem;

    [Authored, Needed]
    private Transform m_PupFrontAnchor;

    /// <summary>The surroundings of an animal that says hello.</summary>
    [Authored]
    private CullingGroupHandler m_BlubboCullingGroupHandler;

    private bool m_HasPlayedBlubboSFX;

    public Transform PupFrontAnchor => m_PupFrontAnchor;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        IfAlive(m_BlubboCullingGroupHandler)?.Initialize();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_HasPlayedBlubboSFX = false;
        if (AudioManager.Existing is { } audio)
        {
            audio.PlayLoopingSFX(AMBIENT_LOOPING_SFX_TAG, "ZARQ_WR_WhaleAmb_START", "ZARQ_WR_WhaleAmb_LOOP", "ZARQ_WR_WhaleAmb_END", 1, fadeIn: false);
            AtEnd(FadeSurroundings);
            audio.SetMusicAsLooping(true);
            audio.PlayMusic("ZARQ_Music_CowSpot_LOOP", crossFade: true);
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!m_HasPlayedBlubboSFX && Alive(m_BlubboCullingGroupHandler) && m_BlubboCullingGroupHandler.IsAllVisible
            && CurrentWorldObject is { } whale && Vector3.DistanceSquared(whale.Transform.Position, m_BlubboCullingGroupHandler.Center) < BLUBBO_CAMEO_DISTANCE_SQUARED)
        {
            m_HasPlayedBlubboSFX = true;
            SFX.Play("ZARQ_WR_HiBlubbo");
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        IfAlive(m_OnJumpParticleSystem)?.Stop(clear: true);
        IfAlive(m_WaterBurstParticleSystem)?.Stop(clear: true);
    }

    public override void Dispose()
    {
        IfAlive(m_BlubboCullingGroupHandler)?.Dispose();
        base.Dispose();
    }

    public override void OnJumpSuccess()
    {
        base.OnJumpSuccess();
        ResetJumpAnimationSpeed();
        SFX.Play("ZARQ_WR_Success");
    }

    /// <param name="force">Whether the speed may also rise. Otherwise a jump that goes on can only get slower.</param>
    public void UpdateJumpAnimationSpeed(float ratio, bool force)
    {
        if (Alive(m_Character) && (force || !IsCharacterJumping || ratio <= CurrentJumpAnimRatio))
        {
            SetJumpSpeed(ratio);
        }
    }

    public void ResetJumpAnimationSpeed() => UpdateJumpAnimationSpeed(m_RodeoJumpSpeedMultiplier, force: true);

    protected override void OnJumpTriggered()
    {
        base.OnJumpTriggered();
        IfAlive(m_OnJumpParticleSystem)?.Play();
        IfAlive(m_WaterBurstParticleSystem)?.Play();
    }

    protected override void JumpEndApex()
    {
        base.JumpEndApex();
        IfAlive(m_WaterBurstParticleSystem)?.Stop();
    }

    protected override void JumpMidway()
    {
        base.JumpMidway();
        IfAlive(m_WaterBurstParticleSystem)?.Stop();
    }

    protected override void OnLanding()
    {
        if (IsCharacterJumping || IsJumpApex)
        {
            base.OnLanding();
            ResetJumpAnimationSpeed();
            SFX.Play("ZARQ_WR_Landing");
        }
    }

    protected override void TriggerPayoff()
    {
        base.TriggerPayoff();
        FadeSurroundings();
    }

    private static void FadeSurroundings() => AudioManager.Existing?.StopLoopingSFX(AMBIENT_LOOPING_SFX_TAG, fadeOut: true);
}
