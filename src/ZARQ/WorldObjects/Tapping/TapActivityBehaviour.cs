using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Audio.Voiceovers;
using ZARQ.EditorTools;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Counts taps on the big button until something in the town is pumped, cranked or pushed to its end.</summary>
public class TapActivityBehaviour : WorldObjectBehavior, IValidator
{
    /// <summary>A behaviour that goes along with the taps.</summary>
    public interface ITapActivity
    {
        void OnTap(float tapCount);

        void UpdateRatio(float ratio);

        void OnStart();

        void OnComplete();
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

    protected float m_CurrentTapRatio;

    protected List<VOData> _voData = [];

    public float TargetTapRatio => 0;

    public bool IsCompleted => m_CurrentTapRatio >= 1;

    public virtual void Validate(bool verbose) => _voData = GetVODataList();

    public virtual object GetValue(string key) => null;

    public virtual List<VOData> GetVODataList() => [];

    protected virtual void OnTapUIButtonFired(UIHandler handler)
    {
    }

    protected virtual void UpdateRatio(float ratio)
    {
    }

    protected virtual void OnStart()
    {
    }

    protected virtual void OnComplete()
    {
    }
}
