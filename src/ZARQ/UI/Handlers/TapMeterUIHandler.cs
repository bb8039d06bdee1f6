using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using ZARQ.EditorTools;

namespace ZARQ.UI;

/// <summary>
/// A meter that taps fill and that drains over time. It drains more slowly for a player who taps slowly, and the pup helps
/// one who doesn't tap.
/// </summary>
public class TapMeterUIHandler : TapControlUIHandler
{
    public const float RATIO_PER_TAP = 0.25f;
    public const float RATIO_LOSE_PER_SECOND = 0.25f;
    public const float HINT_DELAY = 5;

    /// <summary>In seconds: a player who taps fast has filled the meter before.</summary>
    private const float PATIENCE = 2.5f;

    private const int HELPS_BEFORE_PAW = 2;

    [Authored]
    private Image m_RatioImage;

    private Action m_OnTap;
    private float _shownFor;
    private int _helps;

    /// <summary>After it has risen.</summary>
    public event Action OnTap { add => Handlers.AddOnce(ref m_OnTap, value); remove => m_OnTap -= value; }

    /// <summary>How full it is, 0 to 1.</summary>
    public float Ratio
    {
        get;
        private set
        {
            field = Maths.Clamp01(value);
            IfAlive(m_RatioImage)?.FillAmount = field;
        }
    }

    protected override float FirstHintDelay => HINT_DELAY;

    public override void Dispose()
    {
        base.Dispose();
        m_OnTap = null;
    }

    public override void UpdateHandler(float deltaTime)
    {
        base.UpdateHandler(deltaTime);
        if (Status == EliteUIPanel.ePanelStatus.SHOWN)
        {
            _shownFor += deltaTime;
            Ratio -= RATIO_LOSE_PER_SECOND * deltaTime / (1 + float.Max(0, _shownFor - PATIENCE));
        }
    }

    public override void Show(bool snap)
    {
        (Ratio, _shownFor, _helps) = (0, 0, 0);
        m_Hint.Start(HINT_DELAY);
        base.Show(snap);
    }

    public override List<VOData> GetVODataList()
        => PrefabVOData.ListOf(eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_INTRO, eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_HINT);

    protected override void OnShown()
    {
        base.OnShown();
        VOController.PlayVoiceOver(eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_INTRO);
    }

    protected override void OnTapped()
    {
        ControlHint.StopHand();
        Ratio += RATIO_PER_TAP;
        _helps = 0;
        m_Hint.Restart();
        Guard.Raise(m_OnTap);
    }

    protected override void OnIdle()
    {
        if (_helps++ >= HELPS_BEFORE_PAW)
        {
            Ratio = 1;
            ControlHint.LendPaw();
        }
        m_Hint.ShowHand();
        VOController.PlayVoiceOver(eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_HINT);
        m_Hint.Start(HINT_DELAY);
    }
}
