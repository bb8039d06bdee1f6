using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Audio;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A plate with a note. It sounds when somebody steps on it, and while a tune is made, each tap adds its note.</summary>
public abstract class BasePressurePlateBehaviour : NavigateToBehaviour
{
    public enum ePressurePlateColor
    {
        None = 0,
        Green = 1,
        Red = 2,
        Blue = 3,
        Orange = 4,
        Yellow = 5,
        Purple = 6,
        Pink = 7,
    }

    protected const string BRIGHTNESS_SHADER_KEYWORD = "_Brightness";
    protected const float MAX_BRIGHTNESS = 1.35f;
    protected const float MIN_BRIGHTNESS = 1;

    private const float ANIMATION_DURATION = 0.25f;
    private const float ANIMATION_DELAY = 0.75f;

    private static readonly List<string> SING_ANIMATIONS = [eAnimationEvent.HOWL];

    [Authored]
    protected ePressurePlateColor m_PlateColor;

    /// <summary>The direction of the pup on this plate.</summary>
    [Authored]
    protected Transform m_CharacterAnchor;

    [Authored]
    protected bool m_UseCharacterRotationOnTap = true;

    [Authored]
    protected bool m_UseCharacterAnimationOnTap = true;

    [Authored]
    protected List<ParticleEmitter> m_VFXs = [];

    [Authored]
    protected MeshRenderer m_PressurePlateMeshRenderer;

    /// <summary>Where it is when nobody stands on it, and when somebody does.</summary>
    [Authored]
    protected Transform m_UpStateTransform;

    [Authored]
    protected Transform m_DownStateTransform;

    [Authored]
    protected BaseMusicalController m_MusicalHopscotchController;

    /// <summary>The plate's place in the row.</summary>
    [Authored]
    protected int m_PressurePlateIndex;

    /// <summary>Sounds that are played with every note.</summary>
    [Authored]
    protected List<string> m_ExtraSfxs = [];

    protected Material m_DuplicatedMaterial;
    protected bool m_Active;

    private protected readonly ManualUpdateTimer m_Timer = new(0.2f) { IsHandlingPauseManager = true };

    private MaterialDuplicator m_MaterialDuplicator;
    private TweenSequence m_JumpToJumpBackSequence;
    private Action<BasePressurePlateBehaviour> m_OnPlateJumpedOn;

    protected BasePressurePlateBehaviour() => Run(m_Timer, ResetHighlight);

    /// <summary>Raised when a pup has jumped on the plate, and its note of the tune sounds.</summary>
    public event Action<BasePressurePlateBehaviour> OnPlateJumpedOn { add => Handlers.AddOnce(ref m_OnPlateJumpedOn, value); remove => m_OnPlateJumpedOn -= value; }

    public int PressurePlateIndex => m_PressurePlateIndex;

    public ePressurePlateColor PlateColor => m_PlateColor;

    public bool PupOnPlate { get; private set; }

    /// <summary>A tune is being made.</summary>
    protected bool IsPlayed => Alive(m_MusicalHopscotchController) && m_MusicalHopscotchController.IsGameStarted;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        DuplicateHopscotchPlateMaterial();
        SetPressurePlateAnchor(isDown: false);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        SetToHighlighted(false);
    }

    public override void Dispose()
    {
        base.Dispose();
        DestroySequence();
        m_MaterialDuplicator?.DeleteMaterial(m_DuplicatedMaterial);
    }

    /// <summary>Lights up for a moment: this is a note.</summary>
    public virtual void Activate()
    {
        m_Active = true;
        SetToHighlighted(true);
        m_Timer.Start();
    }

    public void ResetHighlight() => SetToHighlighted(false);

    public virtual void SetToHighlighted(bool isHighlighted) => Highlight(isHighlighted);

    public virtual void PlayVFX()
    {
    }

    public virtual void PlayExtraSFX()
    {
        foreach (var sound in m_ExtraSfxs)
        {
            if (!string.IsNullOrEmpty(sound))
            {
                ZARQAudioManager.Instance?.Play3DSFXUnderTransform(SceneObject, ZARQAudioManager.eSfxType.SFX, m_UpStateTransform, sound);
            }
        }
    }

    public override void OnTouchTapped()
    {
        if (!IsPlayed)
        {
            base.OnTouchTapped();
        }
        else if (!m_MusicalHopscotchController.LockPressurePlateTap)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (IsPlayed)
        {
            TriggerJumpToJumpBackSequence();
        }
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        SetPressurePlateAnchor(isDown: true);
        SetToHighlighted(true);
        PupOnPlate = true;
        if (!IsPlayed)
        {
            IfAlive(m_MusicalHopscotchController)?.PlayPressurePlateVFXSFX(m_PressurePlateIndex, isRunOn: true);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        PupOnPlate = false;
        SetPressurePlateAnchor(isDown: false);
        SetToHighlighted(false);
    }

    /// <summary>Called by animations.</summary>
    public void TriggerHopscotchJumpingAnim()
    {
        Stage.Animate(Pup, eAnimationEvent.HOPSCOTCH_JUMPING);
        SFX.Play("ZARQ_SB_HopJump");
    }

    public void PlaySingAnimation()
    {
        VOController.StopCurrentVoiceOver();
        Stage.Animate(Pup, SING_ANIMATIONS.GetRandom());
    }

    public void DestroySequence() => m_JumpToJumpBackSequence?.Kill();

    protected void Highlight(bool isHighlighted)
    {
        if (isHighlighted)
        {
            m_VFXs.ForEach(static effect => effect.Play());
        }
        IfAlive(m_DuplicatedMaterial)?.SetFloat(BRIGHTNESS_SHADER_KEYWORD, isHighlighted ? MAX_BRIGHTNESS : MIN_BRIGHTNESS);
    }

    protected virtual void DuplicateHopscotchPlateMaterial()
    {
        m_MaterialDuplicator = Locator.Get<MaterialDuplicator>();
        if (m_MaterialDuplicator is not null && Alive(m_PressurePlateMeshRenderer))
        {
            m_DuplicatedMaterial = m_MaterialDuplicator.DuplicateMaterial(m_PressurePlateMeshRenderer.SharedMaterials[0], InstanceId.ToString(CultureInfo.InvariantCulture));
            m_PressurePlateMeshRenderer.SharedMaterials[0] = m_DuplicatedMaterial;
        }
    }

    protected virtual void SetPressurePlateAnchor(bool isDown)
    {
        if (Alive(m_PressurePlateMeshRenderer) && IfAlive(isDown ? m_DownStateTransform : m_UpStateTransform) is { } place)
        {
            m_PressurePlateMeshRenderer.Transform.SetParent(place);
            m_PressurePlateMeshRenderer.Transform.SetIdentity();
        }
    }

    /// <summary>Called when the note sounds.</summary>
    protected virtual void OnJumpedOn()
    {
    }

    protected virtual void TriggerJumpToJumpBackSequence()
    {
        if (Pup is not { } pup)
        {
            return;
        }
        Guard.Raise(m_OnPlateJumpedOn, this);
        DestroySequence();
        m_JumpToJumpBackSequence = Tweens.Sequence().WithTarget(this).AppendCallback(() =>
        {
            SetToHighlighted(true);
            IfAlive(m_MusicalHopscotchController)?.PlayPressurePlateVFXSFX(m_PressurePlateIndex, isRunOn: false);
            OnJumpedOn();
            if (m_UseCharacterAnimationOnTap)
            {
                PlaySingAnimation();
            }
        });
        if (m_UseCharacterRotationOnTap && Alive(m_CharacterAnchor))
        {
            var ahead = (m_CharacterAnchor.Position - pup.Transform.Position) with { Y = 0 };
            m_JumpToJumpBackSequence
                .Append(pup.Transform.TweenRotation(Quaternion.Look(ahead, Vector3.Up), ANIMATION_DURATION))
                .AppendInterval(ANIMATION_DELAY)
                .Append(pup.Transform.TweenLocalRotation(Vector3.Zero, ANIMATION_DURATION));
        }
        else
        {
            m_JumpToJumpBackSequence.AppendInterval(ANIMATION_DURATION + ANIMATION_DELAY + ANIMATION_DURATION);
        }
        m_JumpToJumpBackSequence.AppendCallback(ResetHighlight);
        IfAlive(m_MusicalHopscotchController)?.TryTriggerListeningState();
    }
}
