using Engine.Objects;
using Roded.Audio;
using Roded.Touches;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>
/// The pup keeps its water on the thing while the player's taps keep the pressure up. The work goes on as long as that is high; the state
/// ends when it is done, the cannon is back in its place and the meter is hidden.
/// </summary>
public class WaterCanonStreamBehaviour : WorldObjectBehavior
{
    /// <summary>From here on the pressure is enough.</summary>
    private const float TAP_METER_THRESHOLD = 0.75f;

    private const string WATER_LOOP_TAG = "TambloWaterLoop";

    /// <summary>Each tap sounds higher than the one before, up to this one.</summary>
    private const int MAX_TAP_SFX = 21;

    private const string SFX_PREFIX = "ZARQ_Spec_WaterTankTap_";

    [Authored, Needed]
    protected Transform m_TargetAnchor;

    /// <summary>A second, of the whole.</summary>
    [Authored]
    protected float m_ProgressionSpeed = 0.2f;

    protected WaterCanonStreamController m_WaterCanonStreamController;
    private CharacterWaterCanonStreamState m_CharacterWaterStreamState;
    private readonly LentControl<TapMeterUIHandler> m_TapMeterUIHandler = new(eUIHandlerType.TAP_METER);
    private float m_CompletionRatio;
    private bool m_IsUIHidden;
    private bool m_IsCharacterBackpackClosed;
    private int m_CurrentTap;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup is not { } character)
        {
            return;
        }
        AudioManager.Instance?.PlayLoopingSFX(WATER_LOOP_TAG, "ZARQ_Spec_WaterTankTarget_START", "ZARQ_Spec_WaterTankTarget_LOOP", "ZARQ_Spec_WaterTankTarget_END", 1, false);
        AtEnd(static () => AudioManager.Existing?.StopLoopingSFX(WATER_LOOP_TAG, false));
        m_WaterCanonStreamController = character.GetCharacterController<WaterCanonStreamController>();
        m_CharacterWaterStreamState = character.CharacterContext?.GetState(eCharacterStateID.WATER_CANON_STREAM) as CharacterWaterCanonStreamState;
        character.CharacterContext?.SetState(eCharacterStateID.WATER_CANON_STREAM);
        if (Alive(m_CharacterWaterStreamState))
        {
            m_CharacterWaterStreamState.OnDeployAnimationDone += OnCharacterBackpackOpened;
            // After a cancelled job, the next time that the cannon comes out must not start it again.
            AtEnd(() => m_CharacterWaterStreamState.OnDeployAnimationDone -= OnCharacterBackpackOpened);
            m_CharacterWaterStreamState.Shoot(m_TargetAnchor.Position);
        }
        m_TapMeterUIHandler.Load(OnTapMeterLoaded);
        AtEnd(m_TapMeterUIHandler.Release);
        (m_CompletionRatio, m_CurrentTap, m_IsUIHidden, m_IsCharacterBackpackClosed) = (0, 0, false, false);
        SandboxActivityGameEvent.SendEvent(CurrentWorldObject?.WorldObjectData, SandboxActivityGameEvent.eSandboxActivityStatus.STARTED,
            SandboxActivityGameEvent.eCompleteDetail.NONE, false, false, 0);
    }

    public override void OnCancel()
    {
        base.OnCancel();
        Locator.Get<HintService>()?.StopInactivityHint();
        m_WaterCanonStreamController = null;
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_TapMeterUIHandler.Control is not { Status: EliteUIPanel.ePanelStatus.SHOWN } meter)
        {
            return;
        }
        var isEnough = meter.Ratio >= TAP_METER_THRESHOLD;
        IfAlive(m_WaterCanonStreamController)?.SetRatio(isEnough ? 1 : meter.Ratio);
        if (isEnough)
        {
            OnTapMeterOverThresholdUpdate(deltaTime);
        }
    }

    protected virtual void OnTapMeterLoaded(UIHandler handler)
    {
        if (m_TapMeterUIHandler.Control is { } meter)
        {
            meter.OnTap += OnTap;
            AtEnd(() => meter.OnTap -= OnTap);
            meter.Show(snap: false);
        }
    }

    protected virtual void OnTapMeterOverThresholdUpdate(float deltaTime)
    {
        m_CompletionRatio += m_ProgressionSpeed * deltaTime;
        OnRatioUpdate(m_CompletionRatio);
        if (m_CompletionRatio >= 1)
        {
            OnCompleted();
        }
    }

    /// <param name="ratio">How much is done, from 0 to 1 and a little more.</param>
    protected virtual void OnRatioUpdate(float ratio)
    {
    }

    protected virtual void OnCompleted()
    {
        Locator.Get<HintService>()?.StopInactivityHint();
        IfAlive(m_WaterCanonStreamController)?.Stop();
        m_WaterCanonStreamController = null;
        m_TapMeterUIHandler.Control?.OnTap -= OnTap;
        m_TapMeterUIHandler.HideAndRelease(OnTapMeterGone);
        Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.CANCEL)?.Hide(snap: false);
        if (Alive(m_CharacterWaterStreamState))
        {
            m_CharacterWaterStreamState.OnCloseAnimationDone += OnCharacterBackpackClosed;
            AtEnd(() => m_CharacterWaterStreamState.OnCloseAnimationDone -= OnCharacterBackpackClosed);
            m_CharacterWaterStreamState.Stop();
        }
        TouchManager.Existing?.CancelAllTouches();
    }

    private void OnTap()
    {
        m_CurrentTap = int.Min(m_CurrentTap + 1, MAX_TAP_SFX);
        SFX.Play(SFX_PREFIX + m_CurrentTap);
    }

    private void OnCharacterBackpackOpened()
    {
        m_CharacterWaterStreamState.OnDeployAnimationDone -= OnCharacterBackpackOpened;
        CurrentWorldObject?.GetController<WorldObjectInteractionController>()?.ShowCancelButton();
    }

    private void OnCharacterBackpackClosed()
    {
        m_CharacterWaterStreamState.OnCloseAnimationDone -= OnCharacterBackpackClosed;
        m_IsCharacterBackpackClosed = true;
        EndWhenAllIsAway();
    }

    private void OnTapMeterGone()
    {
        m_IsUIHidden = true;
        EndWhenAllIsAway();
    }

    private void EndWhenAllIsAway()
    {
        if (IsOn && m_IsUIHidden && m_IsCharacterBackpackClosed)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
