using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using Roded.UI.Components;
using ZARQ.Audio;
using ZARQ.Hints;
using ZARQ.StateMachines;

namespace ZARQ.Minigames.TreatReward;

/// <summary>Leads through the eating of a huge treat: it appears, it is eaten, everybody is happy.</summary>
public class TRContext : MachineContext
{
    public const string TREAT_VISUAL_PARAMETER = "TreatVisual";
    public const string TREAT_PARTICLES_PARAMETER = "TreatParticles";

    [Authored]
    protected TRTreatController m_TreatController;

    /// <summary>Sees the treat; the hand that shows where to tap lies in the display.</summary>
    [Authored]
    protected Camera m_Camera;

    /// <summary>Covers the whole picture.</summary>
    [Authored]
    protected UIButton m_UIButton;

    [Authored]
    protected TapHint m_TapHint;

    [Authored]
    protected TimelinePlayer m_TimelineDirector;

    [Authored]
    protected TimelineAsset m_IntroClip;

    [Authored]
    protected TimelineAsset m_OutroClip;

    [Authored]
    protected string m_LickSFX = "";

    private TRCharacterController m_CharacterController;

    public TRTreatController TreatController => m_TreatController;

    public Camera Camera => m_Camera;

    public UIButton UIButton => m_UIButton;

    public TapHint TapHint => m_TapHint;

    public TimelinePlayer TimelineDirector => m_TimelineDirector;

    public TimelineAsset IntroClip => m_IntroClip;

    public TimelineAsset OutroClip => m_OutroClip;

    [AliveOrNull]
    public TRCharacterController CharacterController
    {
        get => m_CharacterController;
        set
        {
            m_CharacterController = value;
            value.OnLick += OnLick;
        }
    }

    public override void Initialize(Dictionary<string, object> initializationParameters)
    {
        if (!m_IsInitialized)
        {
            CharacterController?.Initialize();
            m_TreatController.Initialize(
                initializationParameters.GetValueOrDefault(TREAT_VISUAL_PARAMETER) as TRTreatVisual,
                initializationParameters.GetValueOrDefault(TREAT_PARTICLES_PARAMETER) as ParticleEmitter);
        }
        base.Initialize(initializationParameters);
    }

    public override void Dispose()
    {
        if (m_IsInitialized)
        {
            CharacterController?.Dispose();
            IfAlive(m_TreatController)?.Dispose();
        }
        base.Dispose();
        m_CharacterController = null;
    }

    private void OnLick() => SFX.Play(m_LickSFX);
}
