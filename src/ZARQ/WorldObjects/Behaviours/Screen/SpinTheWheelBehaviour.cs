using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Touches;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.EditorTools;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Lets the player turn the wheel on the screen, which moves something in the town until that is done.</summary>
public class SpinTheWheelBehaviour : WorldObjectBehavior, ISpeaker
{
    public const float NO_TOUCH_TIMER_DURATION = 0.1f;
    public const string AUDIO_LOOP_NAME = "SPIN_THE_WHEEL";

    [Authored]
    protected TimelinePlayer m_Timeline;

    /// <summary>Turns of the wheel from the start of the timeline to its end.</summary>
    [Authored]
    protected float m_RotationForCompletion = 3;

    /// <summary>How much of the timeline it slips back in a second; 0 holds.</summary>
    [Authored]
    protected float _ratioReverseOverTime;

    [Authored]
    protected string m_BeginSfx = "ZARQ_Spec_WinchSpool_LOOP";

    [Authored]
    protected string m_LoopSfx = "ZARQ_Spec_WinchSpool_LOOP";

    [Authored]
    protected string m_EndSfx = "ZARQ_Spec_WinchSpool_END";

    /// <summary>When it begins to slip.</summary>
    [Authored]
    protected string _sfxOnReverse = "";

    [Authored]
    protected string m_FirstHintVO = eVoiceOverData.COMPLEX_ABILITY_SPIN_WHEEL_INTRO;

    [Authored]
    protected string m_SecondHintVO = eVoiceOverData.COMPLEX_ABILITY_SPIN_WHEEL_HINT;

    protected CharacterService m_CharacterService;
    protected float m_TimelineRatio;

    private readonly LentControl<SpinTheWheelUIHandler> m_SpinTheWheelUIHandler = new(eUIHandlerType.SPINNING_WHEEL);
    private readonly ManualUpdateTimer m_NoTouchTimer = new(NO_TOUCH_TIMER_DURATION);
    private float _previousRatio;

    public SpinTheWheelBehaviour() => Run(m_NoTouchTimer, OnNoTouchTimerDone);

    [AliveOrNull]
    protected SpinTheWheelUIHandler SpinTheWheelUIHandler => m_SpinTheWheelUIHandler.Control;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_CharacterService = Locator.Get<CharacterService>();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (!Alive(m_CharacterService) || m_CharacterService.CurrentCharacter is not { } pup || !Alive(pup))
        {
            return;
        }
        pup.CharacterContext.SetState(eCharacterStateID.NOT_MOVABLE);
        // Each time from the beginning, as the display does.
        (m_TimelineRatio, _previousRatio) = (0, 0);
        m_SpinTheWheelUIHandler.Load(OnSpinningWheelLoaded);
        AtEnd(ReleaseWheel);
        ZARQAudioManager.Instance?.Play3DLoopingSFXAtPosition(SceneObject, ZARQAudioManager.eSfxType.SFX, Transform.Position, m_BeginSfx, m_LoopSfx, m_EndSfx, AUDIO_LOOP_NAME);
        AtEnd(() => ZARQAudioManager.Existing?.StopLooping3DSFX(AUDIO_LOOP_NAME, SceneObject));
        SetLoopVolume(0);
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        m_TimelineRatio = Maths.Clamp01(m_TimelineRatio - _ratioReverseOverTime * deltaTime);
        TimelineUtility.Scrub(m_Timeline, m_TimelineRatio);
    }

    public override void OnCancel()
    {
        base.OnCancel();
        m_TimelineRatio = 0;
        TimelineUtility.Scrub(m_Timeline, m_TimelineRatio);
    }

    protected virtual void OnSpinningWheelLoaded(UIHandler handler)
    {
        if (SpinTheWheelUIHandler is { } wheel)
        {
            wheel.OnRatioUpdateAction += OnWheelRatioUpdate;
            wheel.Show(false);
            wheel.OverrideHintVOs(m_FirstHintVO, m_SecondHintVO);
        }
    }

    // The finger stands still.
    protected virtual void OnNoTouchTimerDone()
    {
        if (_ratioReverseOverTime > 0)
        {
            SFX.Play(_sfxOnReverse);
        }
        SetLoopVolume(0);
    }

    protected virtual void OnWheelRatioUpdate(float ratio)
    {
        m_NoTouchTimer.Start(NO_TOUCH_TIMER_DURATION);
        m_TimelineRatio = Maths.Clamp01(_ratioReverseOverTime > 0 ? m_TimelineRatio + (ratio - _previousRatio) / m_RotationForCompletion : ratio / m_RotationForCompletion);
        _previousRatio = ratio;
        TimelineUtility.Scrub(m_Timeline, m_TimelineRatio);
        if (!string.IsNullOrEmpty(_sfxOnReverse))
        {
            ZARQAudioManager.Instance?.StopSFX(_sfxOnReverse);
        }
        SetLoopVolume(1);
        if (m_TimelineRatio >= 1)
        {
            OnTimelineCompleted();
        }
    }

    protected virtual void OnTimelineCompleted()
    {
        SpinTheWheelUIHandler?.OnRatioUpdateAction -= OnWheelRatioUpdate;
        m_SpinTheWheelUIHandler.HideAndRelease();
        Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.CANCEL)?.Hide(false);
        TouchManager.Instance?.CancelAllTouches();
        CurrentWorldObject?.ForceEndCurrentState();
    }

    private void SetLoopVolume(float volume) => ZARQAudioManager.Existing?.SetVolumeLoopingSFX(AUDIO_LOOP_NAME, SceneObject, volume);

    private void ReleaseWheel()
    {
        SpinTheWheelUIHandler?.OnRatioUpdateAction -= OnWheelRatioUpdate;
        m_SpinTheWheelUIHandler.Release();
    }
}
