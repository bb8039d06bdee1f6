using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A plate that belongs to a part of an animal's back.</summary>
public sealed class HopscotchPressurePlateBehaviour : BasePressurePlateBehaviour
{
    private static readonly Vector3 CATERPILLAR_BODY_OFFSET = Vector3.Up / 3;

    [Authored]
    private MeshRenderer m_AssociatedBodyPart;

    [Authored]
    private HopscotchCaterpillarBehaviour m_CaterpillarBehaviour;

    [Authored]
    private List<ParticleEmitter> m_CaterpillarVFXs = [];

    private Vector3 m_AssociatedBodyUpPosition;
    private Vector3 m_AssociatedBodyDownPosition;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (Alive(m_AssociatedBodyPart))
        {
            m_AssociatedBodyDownPosition = m_AssociatedBodyPart.Transform.Position;
            m_AssociatedBodyUpPosition = m_AssociatedBodyDownPosition + CATERPILLAR_BODY_OFFSET;
        }
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (!IsPlayed)
        {
            SetCaterpillarBodyPosition(isUp: true);
            IfAlive(m_CaterpillarBehaviour)?.SetColor(m_AssociatedBodyPart, m_PlateColor);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        if (!IsPlayed)
        {
            SetCaterpillarBodyPosition(isUp: false);
        }
    }

    public override void PlayVFX() => m_CaterpillarVFXs.ForEach(static effect => effect.Play());

    private void SetCaterpillarBodyPosition(bool isUp)
    {
        IfAlive(m_AssociatedBodyPart)?.Transform.Position = isUp ? m_AssociatedBodyUpPosition : m_AssociatedBodyDownPosition;
        if (isUp)
        {
            PlayVFX();
        }
    }
}

/// <summary>A button with its icicle.</summary>
public sealed class MusicalIciclesPressurePlateBehaviour : BasePressurePlateBehaviour
{
    private const string SHAKE_TRIGGER = "Shake";
    private const float HintTime = 0.75f;

    [Authored]
    private Material m_ButtonOffMaterial;

    [Authored]
    private Material m_ButtonOnMaterial;

    [Authored]
    private MeshRenderer m_IcicleRenderer;

    [Authored]
    private Material m_IcicleOffMaterial;

    [Authored]
    private Material m_IcicleOnMaterial;

    [Authored]
    private Animator m_ShakeAnimator;

    [Authored]
    private Gradient m_GlowGradient = new();

    [Authored]
    private Gradient m_SwirlGradient = new();

    [Authored]
    private Gradient m_StarsGradient = new();

    private TweenSequence m_TapHintSequence;

    public override Vector3 NavigateToPosition => IfAlive(m_CharacterAnchor)?.Position ?? base.NavigateToPosition;

    public override void Dispose()
    {
        base.Dispose();
        m_TapHintSequence?.Kill(complete: true);
    }

    public override void SetToHighlighted(bool isHighlighted)
    {
        base.SetToHighlighted(isHighlighted);
        Dress(m_PressurePlateMeshRenderer, isHighlighted ? m_ButtonOnMaterial : m_ButtonOffMaterial);
        Dress(m_IcicleRenderer, isHighlighted ? m_IcicleOnMaterial : m_IcicleOffMaterial);
        if (isHighlighted)
        {
            IfAlive(m_ShakeAnimator)?.SetTrigger(SHAKE_TRIGGER);
        }
    }

    /// <summary>This is how it sounds.</summary>
    public void PlayTapHint()
    {
        m_TapHintSequence?.Kill();
        m_TapHintSequence = Tweens.Sequence()
            .AppendCallback(() =>
            {
                SetToHighlighted(true);
                IfAlive(m_MusicalHopscotchController)?.PlayPressurePlateVFXSFX(m_PressurePlateIndex, isRunOn: true);
            })
            .AppendInterval(HintTime)
            .AppendCallback(ResetHighlight);
    }

    protected override void DuplicateHopscotchPlateMaterial()
    {
    }

    protected override void OnJumpedOn()
        => IfAlive(m_MusicalHopscotchController as MusicalIcicleController)?.SetParticleGradients(m_GlowGradient, m_SwirlGradient, m_StarsGradient);

    private static void Dress(MeshRenderer renderer, Material material)
    {
        if (Alive(renderer) && Alive(material))
        {
            renderer.SharedMaterials[0] = material;
        }
    }
}

/// <summary>A plate with a singer behind a door.</summary>
public sealed class MusicalBarnPressurePlateBehaviour : BasePressurePlateBehaviour
{
    private const string SING_ANIM = "Sing";
    private const string STOP_SING_ANIM = "EndSing";
    private const float DoorTime = 0.5f;

    // In seconds: the singer looks out for so long after its note.
    private const float LooksOut = 1.6f;

    private static readonly Vector3 ROTATION = new(60, 0, 0);

    [Authored]
    private List<AnimationController> m_AttachedAnimals = [];

    [Authored]
    private List<ParticleEmitter> m_NoteVFX = [];

    [Authored]
    private Transform m_AttachedDoor;

    private Tween m_RotateTween;
    private bool m_IgnoreBaseHighlight;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_AttachedAnimals.ForEach(animal => animal.Initialize(CurrentWorldObject));
    }

    public override void Dispose()
    {
        base.Dispose();
        m_RotateTween?.Kill();
        m_AttachedAnimals.ForEach(static animal => IfAlive(animal)?.Dispose());
    }

    public override void SetToHighlighted(bool isHighlighted)
    {
        if (m_IgnoreBaseHighlight && isHighlighted)
        {
            m_IgnoreBaseHighlight = false;
        }
        else
        {
            base.SetToHighlighted(isHighlighted);
        }
        m_AttachedAnimals.ForEach(animal => animal.SetTrigger(isHighlighted ? SING_ANIM : STOP_SING_ANIM));
        m_NoteVFX.ForEach(notes =>
        {
            if (isHighlighted)
            {
                notes.Play();
            }
            else
            {
                notes.Stop();
            }
        });
        m_RotateTween?.Kill();
        m_RotateTween = IfAlive(m_AttachedDoor)?.TweenLocalRotation(isHighlighted ? ROTATION : Vector3.Zero, DoorTime).WithDelay(isHighlighted ? 0 : LooksOut);
    }

    public override void Activate()
    {
        m_Active = true;
        Highlight(true);
        m_Timer.Start();
    }

    public override void OnTouchBegan()
    {
        base.OnTouchBegan();
        if (IsPlayed && !m_MusicalHopscotchController.LockPressurePlateTap)
        {
            Highlight(true);
        }
    }

    public override void OnTouchEnded()
    {
        base.OnTouchEnded();
        Highlight(false);
    }

    protected override void TriggerJumpToJumpBackSequence()
    {
        base.TriggerJumpToJumpBackSequence();
        m_IgnoreBaseHighlight |= Pup is not null;
    }
}

/// <summary>A plate that stays dark until the fountain is switched on.</summary>
public sealed class MusicalFountainPressurePlateBehaviour : BasePressurePlateBehaviour
{
    private const float BRIGHTNESS_HIGH = 1.35f;
    private const float BRIGHTNESS_NORM = 1;
    private const float BRIGHTNESS_DISABLED = 0.3f;
    private const string BRIGHTNESS_KEY = "_Brightness";
    private const string COLOR_KEY = "_Color";

    [Serializable]
    public class PlateColorToColor
    {
        public ePressurePlateColor PressurePlateColor;
        public Color Color;
    }

    [Authored]
    private List<PlateColorToColor> m_PlateColorToColors = [];

    /// <summary>The notes that rise from the plate.</summary>
    [Authored]
    private Animator m_VFX;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        // The flash has its shortest length.
        m_Timer.UpdateTimer(deltaTime);
    }

    public override void OnTouchTapped()
    {
        if (m_Active)
        {
            base.OnTouchTapped();
        }
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        if (m_Active)
        {
            base.OnWithinZone(caster);
        }
    }

    public override void Activate()
    {
        base.Activate();
        IfAlive(m_VFX)?.SetTrigger("Idle");
    }

    public override void SetToHighlighted(bool isHighlighted)
    {
        if (!m_Active || !Alive(m_DuplicatedMaterial))
        {
            return;
        }
        m_DuplicatedMaterial.SetFloat(BRIGHTNESS_KEY, isHighlighted ? BRIGHTNESS_HIGH : BRIGHTNESS_NORM);
        if (isHighlighted)
        {
            m_VFXs.ForEach(static effect => effect.Play());
            IfAlive(m_VFX)?.SetTrigger("On");
        }
    }

    protected override void SetPressurePlateAnchor(bool isDown)
    {
        if (m_Active)
        {
            base.SetPressurePlateAnchor(isDown);
        }
    }

    protected override void DuplicateHopscotchPlateMaterial()
    {
        base.DuplicateHopscotchPlateMaterial();
        if (Alive(m_DuplicatedMaterial))
        {
            m_DuplicatedMaterial.SetColor(COLOR_KEY, m_PlateColorToColors.Find(one => one.PressurePlateColor == m_PlateColor)?.Color ?? Color.White);
            m_DuplicatedMaterial.SetFloat(BRIGHTNESS_KEY, BRIGHTNESS_DISABLED);
        }
    }

    protected override void TriggerJumpToJumpBackSequence()
    {
        base.TriggerJumpToJumpBackSequence();
        SFX.Play("ZARQ_SB_FountMidJump");
    }
}
