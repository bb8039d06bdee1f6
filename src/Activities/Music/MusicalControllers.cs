using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Plates for a tune that lie along an animal's back.</summary>
public sealed class MusicalHopscotchController : BaseMusicalController
{
    private static readonly Dictionary<int, string> PLATE_ASSIGNED_JUMP_SFX = Number("ZARQ_SB_HopLight_", count: 6);

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedJumpSFX => PLATE_ASSIGNED_JUMP_SFX;

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedRunSFX => PLATE_ASSIGNED_JUMP_SFX;

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedPlaybackSFX => PLATE_ASSIGNED_JUMP_SFX;
}

/// <summary>Plates for a tune that lie in a fountain.</summary>
public sealed class FountainMusicalHopscotchController : BaseMusicalController
{
    private static readonly Dictionary<int, string> PLATE_ASSIGNED_JUMP_SFX = Number("ZARQ_SB_FountJumpLight_");
    private static readonly Dictionary<int, string> PLATE_ASSIGNED_RUN_SFX = Number("ZARQ_SB_FountPadRun_");
    private static readonly Dictionary<int, string> PLATE_ASSIGNED_PLAYBACK_SFX = Number("ZARQ_SB_FountPlayBack_");

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedJumpSFX => PLATE_ASSIGNED_JUMP_SFX;

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedRunSFX => PLATE_ASSIGNED_RUN_SFX;

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedPlaybackSFX => PLATE_ASSIGNED_PLAYBACK_SFX;

    public override void OnListeningHopscotchSequenceDone()
    {
        base.OnListeningHopscotchSequenceDone();
        SFX.Play("ZARQ_SB_FountOff");
    }
}

/// <summary>A barn whose front glows in the colour of each note.</summary>
public sealed class MusicalBarnController : BaseMusicalController
{
    private const string MATERIAL_GRADIENT = "_GradientRamp";
    private const int AtRest = -1;
    private const int NotesBeforePraise = 5;
    private const string PraiseVO = nameof(eVoiceOverData.KESTAN_REACTIONS_ENCOURAGEMENT_RANDOM);

    private static readonly Dictionary<int, string> PLATE_ASSIGNED_JUMP_SFX = Number("ZARQ_SB_FountPlayBack_");
    private static readonly Dictionary<int, string> PLATE_ASSIGNED_RUN_SFX = Number("ZARQ_SB_FountPadRun_");
    private static readonly Dictionary<int, string> PLATE_ASSIGNED_PLAYBACK_SFX = Number("ZARQ_SB_FountPlayBack_");

    private static readonly Dictionary<int, float> PLATE_ASSIGNED_MATERIAL = new()
    {
        [AtRest] = 1, [0] = 0.85f, [1] = 0.78f, [2] = 0.67f, [3] = 0.58f, [4] = 0.5f, [5] = 0.385f, [6] = 0.2f,
    };

    [Authored]
    private MeshRenderer m_FrontNoteRenderer;

    private readonly ManualUpdateTimer m_Timer = new(0.75f) { IsHandlingPauseManager = true };
    private Material m_FrontMaterial;

    public MusicalBarnController() => Run(m_Timer, ResetMaterialPosition);

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedJumpSFX => PLATE_ASSIGNED_JUMP_SFX;

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedRunSFX => PLATE_ASSIGNED_RUN_SFX;

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedPlaybackSFX => PLATE_ASSIGNED_PLAYBACK_SFX;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        if (Alive(m_FrontNoteRenderer))
        {
            m_FrontMaterial = m_FrontNoteRenderer.SharedMaterials[0].Copy();
            m_FrontNoteRenderer.SharedMaterials[0] = m_FrontMaterial;
            AtEnd(() => Destroy(m_FrontMaterial));
        }
    }

    public override void PlayPressurePlateVFXSFX(int pressurePlateIndex, bool isRunOn)
    {
        base.PlayPressurePlateVFXSFX(pressurePlateIndex, isRunOn);
        if (PLATE_ASSIGNED_MATERIAL.ContainsKey(pressurePlateIndex))
        {
            Glow(pressurePlateIndex);
            m_Timer.Start();
        }
    }

    public void ResetMaterialPosition() => Glow(AtRest);

    protected override string SelectedTipVO() => CurrentMusicalNoteCount < NotesBeforePraise ? m_TipsVO : PraiseVO;

    private protected override void OnPlayedBack(BasePressurePlateBehaviour plate)
    {
        Glow(plate.PressurePlateIndex);
        m_Timer.Start();
    }

    private void Glow(int note) => IfAlive(m_FrontMaterial)?.SetFloat(MATERIAL_GRADIENT, PLATE_ASSIGNED_MATERIAL[note]);
}

/// <summary>Icicles that belong to plates. They shiver and glow with the notes, and now and then by themselves.</summary>
public sealed class MusicalIcicleController : BaseMusicalController
{
    private readonly Dictionary<int, string> JUMP_SFX = Number("ZARQ_JM_Icecicle_Pad_");
    private readonly Dictionary<int, string> RUN_SFX = Number("ZARQ_JM_Icecicle_Pad_");
    private readonly ManualUpdateTimer m_TapHintTimer = new(5);
    private readonly ManualUpdateTimer m_VOHintTimer = new(10);

    [Authored]
    private ParticleEmitter m_GlowParticles;

    [Authored]
    private ParticleEmitter m_SwirlParticles;

    [Authored]
    private ParticleEmitter m_StarsParticles;

    [Authored]
    private Gradient m_BaseGlowGradient = new();

    [Authored]
    private Gradient m_BaseSwirlGradient = new();

    [Authored]
    private Gradient m_BaseStarsGradient = new();

    /// <summary>Other sounds, one for each plate.</summary>
    [Authored]
    private List<string> m_SFXNotesOverride = [];

    public MusicalIcicleController()
    {
        Run(m_TapHintTimer, PlayTapHint);
        Run(m_VOHintTimer, PlayVOHint);
    }

    protected override string m_SingleShotArppegioSFX => "ZARQ_JM_IcecicleScroll";

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedJumpSFX => JUMP_SFX;

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedRunSFX => RUN_SFX;

    protected override IReadOnlyDictionary<int, string> m_PlateAssignedPlaybackSFX => RUN_SFX;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        if (m_SFXNotesOverride.Count == RUN_SFX.Count)
        {
            for (var i = 0; i < m_SFXNotesOverride.Count; i++)
            {
                JUMP_SFX[i] = RUN_SFX[i] = m_SFXNotesOverride[i];
            }
        }
    }

    public override void StopGame()
    {
        base.StopGame();
        m_TapHintTimer.Stop();
        m_VOHintTimer.Stop();
        SetCameraZoneEnabled(true);
        SetParticleGradients(m_BaseGlowGradient, m_BaseSwirlGradient, m_BaseStarsGradient);
    }

    public void SetParticleGradients(Gradient glow, Gradient swirl, Gradient stars)
    {
        IfAlive(m_GlowParticles)?.ColorOverLife = glow;
        IfAlive(m_SwirlParticles)?.ColorOverLife = swirl;
        IfAlive(m_StarsParticles)?.ColorOverLife = stars;
    }

    public void PlayTapHint()
    {
        IfAlive(GetRandomPressurePlate() as MusicalIciclesPressurePlateBehaviour)?.PlayTapHint();
        m_TapHintTimer.Start();
    }

    public void PlayVOHint()
    {
        if (SelectedTipVO() is { Length: > 0 } tip)
        {
            VOController.PlayVoiceOver(tip);
        }
        m_VOHintTimer.Start();
    }

    /// <summary>Called by animations.</summary>
    public void PlayPayoffSFX() => SFX.Play("ZARQ_JM_IceciclePayoff");

    protected override void StartInactivityHint()
    {
        m_TapHintTimer.Start();
        m_VOHintTimer.Start();
    }
}
