using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.EditorTools;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Counts taps on the big button until a thing in the town is pumped, cranked or pushed to its end.</summary>
public class TapActivityBehaviour : WorldObjectBehavior, ISpeaker
{
    /// <summary>A behaviour that goes along with the taps.</summary>
    public interface ITapActivity
    {
        void OnTap(float tapCount);

        void UpdateRatio(float ratio);

        void OnStart()
        {
        }

        void OnComplete()
        {
        }
    }

    [Authored]
    protected bool m_ForceEndCurrentStateOnComplete = true;

    [Authored]
    protected float m_TotalTapCount = 8;

    /// <summary>How much of the whole it can move in a second.</summary>
    [Authored]
    protected float m_TapRatioMoveSpeed = 0.5f;

    [Authored]
    protected bool _ResetRatioOnCancel = true;

    [Authored]
    protected CameraImpulse m_CameraShakeSource;

    /// <summary>An <see cref="ITapActivity"/>.</summary>
    [Authored]
    protected WorldObjectBehavior m_TapActivityInterfaceBehaviour;

    [Authored]
    protected string m_TapSFX = "";

    [Authored]
    protected eVoiceOverData m_FirstHintVO = eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_INTRO;

    [Authored]
    protected eVoiceOverData m_SecondHintVO = eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_HINT;

    protected float m_CurrentTapCount;

    /// <summary>Follows the taps, so that nothing jumps.</summary>
    protected float m_CurrentTapRatio;

    private readonly LentControl<TapUIHandler> m_TapUIHandler = new(eUIHandlerType.TAP);

    public float TargetTapRatio => Maths.Clamp01(m_CurrentTapCount / m_TotalTapCount);

    public bool IsCompleted => m_CurrentTapRatio >= 1;

    [AliveOrNull]
    private ITapActivity Partner => IfAlive(m_TapActivityInterfaceBehaviour) as ITapActivity;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (_ResetRatioOnCancel || IsCompleted)
        {
            // The gauge begins empty, as a full one could never be filled again.
            (m_CurrentTapCount, m_CurrentTapRatio) = (0, 0);
        }
        // A finger that misses the button doesn't send the pup away.
        Hold(Locator.Get<TouchNavigationService>()?.NavigationOff);
        m_TapUIHandler.Load(OnTapUILoaded);
        AtEnd(ReleaseTapUI);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_CurrentTapRatio < 1)
        {
            if (_ResetRatioOnCancel)
            {
                (m_CurrentTapCount, m_CurrentTapRatio) = (0, 0);
            }
            UpdateRatio(m_CurrentTapRatio);
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_CurrentTapRatio == TargetTapRatio)
        {
            return;
        }
        m_CurrentTapRatio = Maths.MoveTowards(m_CurrentTapRatio, TargetTapRatio, m_TapRatioMoveSpeed * deltaTime);
        UpdateRatio(m_CurrentTapRatio);
        if (IsCompleted)
        {
            OnComplete();
        }
    }

    protected virtual void OnTapUIButtonFired(UIHandler handler)
    {
        m_CurrentTapCount++;
        Partner?.OnTap(m_CurrentTapCount);
        SFX.Play(m_TapSFX);
        IfAlive(m_CameraShakeSource)?.Generate(m_CurrentTapRatio);
        if (m_CurrentTapCount >= m_TotalTapCount)
        {
            m_TapUIHandler.Control?.UIButtonFired -= OnTapUIButtonFired;
            m_TapUIHandler.Control?.Hide(snap: false);
            Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.CANCEL)?.Hide(snap: false);
        }
    }

    protected virtual void UpdateRatio(float ratio) => Partner?.UpdateRatio(ratio);

    protected virtual void OnStart() => Partner?.OnStart();

    protected virtual void OnComplete()
    {
        Partner?.OnComplete();
        EndStateIf(m_ForceEndCurrentStateOnComplete);
    }

    private void OnTapUILoaded(UIHandler loaded)
    {
        if (m_TapUIHandler.Control is { } button)
        {
            button.UIButtonFired += OnTapUIButtonFired;
            button.Show(snap: false);
            button.OverrideHintVOs(m_FirstHintVO, m_SecondHintVO);
        }
        if (CurrentWorldObject?.GetController<WorldObjectInteractionController>() is { IsInteractionStarted: true } job)
        {
            // The step before has hidden it with its last tap.
            job.ShowCancelButton();
        }
        OnStart();
    }

    private void ReleaseTapUI()
    {
        m_TapUIHandler.Control?.UIButtonFired -= OnTapUIButtonFired;
        m_TapUIHandler.Release();
    }
}
