using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Screen;
using Roded.UI.Components;
using ZARQ.EditorTools;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>Fills with taps and drains over time: for whoever taps slowly more and more slowly, and whoever only looks on gets a paw.</summary>
public class TapMeterUIHandler : UIHandler, IValidator
{
    public const float RATIO_PER_TAP = 0.25f;
    public const float RATIO_LOSE_PER_SECOND = 0.25f;
    public const float HINT_DELAY = 5;

    /// <summary>In seconds: whoever taps fast is done before.</summary>
    private const float PATIENCE = 10;

    private const int HELPS_BEFORE_PAW = 2;

    [Authored, Needed]
    private BoxCollider m_Collider;

    [Authored]
    private UIButton m_TapMeterButton;

    [Authored]
    private Image m_RatioImage;

    private readonly ControlHint _hint;
    private Action m_OnTap;
    private List<VOData> _voData = [];
    private float _shownFor;
    private int _helps;

    public TapMeterUIHandler() => _hint = new ControlHint(this, OnIdle);

    /// <summary>After it has risen.</summary>
    public event Action OnTap
    {
        add => Handlers.AddOnce(ref m_OnTap, value);
        remove => m_OnTap -= value;
    }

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

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        _hint.Begin();
        m_TapMeterButton.ButtonFiredResponse -= OnTapped;
        m_TapMeterButton.ButtonFiredResponse += OnTapped;
        Hide(true);
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Alive(m_TapMeterButton))
        {
            m_TapMeterButton.ButtonFiredResponse -= OnTapped;
        }
        _hint.End();
        m_OnTap = null;
    }

    public override void UpdateHandler(float deltaTime)
    {
        base.UpdateHandler(deltaTime);
        if (Status == EliteUIPanel.ePanelStatus.SHOWN)
        {
            _shownFor += deltaTime;
            Ratio -= RATIO_LOSE_PER_SECOND * deltaTime / (1 + float.Max(0, _shownFor - PATIENCE) / 2);
        }
    }

    public override void Show(bool snap)
    {
        (Ratio, _shownFor, _helps) = (0, 0, 0);
        _hint.Start(HINT_DELAY);
        base.Show(snap);
    }

    public override void Hide(bool snap)
    {
        base.Hide(snap);
        Rest();
    }

    public virtual void Validate(bool verbose) => _voData = GetVODataList();

    public virtual object GetValue(string key) => key == PrefabVOData.VODataKey ? _voData : null;

    public virtual List<VOData> GetVODataList()
        => PrefabVOData.ListOf(eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_INTRO, eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_HINT);

    protected override void OnShown()
    {
        base.OnShown();
        SetTouchable(true);
        _hint.Start(HINT_DELAY);
        VOController.PlayVoiceOver(eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_INTRO);
    }

    protected override void OnHiding()
    {
        base.OnHiding();
        Rest();
    }

    protected override void OnHidden()
    {
        base.OnHidden();
        Rest();
    }

    private void Rest()
    {
        SetTouchable(false);
        _hint.Stop();
    }

    private void SetTouchable(bool isTouchable)
    {
        m_TapMeterButton.SetEnabled(isTouchable);
        m_Collider.ComponentEnabled = isTouchable;
    }

    private void OnTapped()
    {
        ControlHint.StopHand();
        Ratio += RATIO_PER_TAP;
        _helps = 0;
        _hint.Restart();
        Guard.Raise(m_OnTap);
    }

    private void OnIdle()
    {
        if (_helps++ >= HELPS_BEFORE_PAW)
        {
            Ratio = 1;
            ControlHint.LendPaw();
        }
        _hint.ShowHand();
        VOController.PlayVoiceOver(eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_HINT);
        _hint.Start(HINT_DELAY);
    }
}
