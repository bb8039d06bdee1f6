using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using Roded.UI.Components;
using ZARQ.EditorTools;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>A button to hold. Who only taps gets there as well: a tap counts for a moment. At last the pup does it.</summary>
public class TapHoldUIHandler : UIHandler, IValidator
{
    public const string LOCALIZED_VO_PARAMETER = "HintVOParameter";
    public const float HINT_DELAY = 6;

    // Seconds that a tap counts for, and what the pup does for somebody who was helped so often.
    private const float TAP_LASTS = 0.7f;
    private const float PAW_LASTS = 1.2f;
    private const int HELPS_BEFORE_PAW = 2;

    [Authored, Needed]
    private BoxCollider _collider;

    [Authored]
    private UIButton _tapMeterButton;

    private readonly ControlHint _hint;
    private Action _onHold;
    private string _hintVO = eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_HINT;
    private List<VOData> _voData = [];
    private bool _isDown;
    private float _stillHeld;
    private int _helps;

    public TapHoldUIHandler() => _hint = new ControlHint(this, OnIdle);

    /// <summary>In each frame while it is held.</summary>
    public event Action OnHold
    {
        add => Handlers.AddOnce(ref _onHold, value);
        remove => _onHold -= value;
    }

    public bool ButtonDown => _isDown || _stillHeld > 0;

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        _hint.Begin();
        StopListening();
        _tapMeterButton.ButtonDownResponse += OnButtonDown;
        _tapMeterButton.ButtonUpResponse += OnButtonUp;
        _tapMeterButton.ButtonFiredResponse += OnButtonUp;
        _tapMeterButton.ButtonCancelResponse += OnButtonUp;
        if (OptionalParameters?.TryGetValue(LOCALIZED_VO_PARAMETER, out var hint) == true)
        {
            _hintVO = hint;
        }
        Hide(true);
    }

    public override void Dispose()
    {
        base.Dispose();
        StopListening();
        _hint.End();
        _onHold = null;
        (_isDown, _stillHeld) = (false, 0);
    }

    public override void UpdateHandler(float deltaTime)
    {
        base.UpdateHandler(deltaTime);
        _stillHeld = MathF.Max(0, _stillHeld - deltaTime);
        if (ButtonDown)
        {
            ControlHint.StopHand();
            _hint.Restart();
            Guard.Raise(_onHold);
        }
    }

    public override void Show(bool snap)
    {
        _hint.Start(HINT_DELAY);
        _helps = 0;
        base.Show(snap);
    }

    public override void Hide(bool snap)
    {
        base.Hide(snap);
        SetTouchable(false);
        _hint.Stop();
    }

    public virtual void Validate(bool verbose) => _voData = GetVODataList();

    public virtual object GetValue(string key) => key == PrefabVOData.VODataKey ? _voData : null;

    public virtual List<VOData> GetVODataList() => PrefabVOData.ListOf(_hintVO, eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_INTRO);

    protected virtual void OnButtonDown()
    {
        _isDown = true;
        (_stillHeld, _helps) = (TAP_LASTS, 0);
    }

    protected virtual void OnButtonUp() => _isDown = false;

    protected override void OnShown()
    {
        base.OnShown();
        SetTouchable(true);
        _hint.Start(HINT_DELAY);
        VOController.TryPlayVoiceOver(eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_INTRO);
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

    protected override void OnAppPauseChanged(bool isPaused)
    {
        // Whoever left the game holds nothing any more.
        OnButtonUp();
        _stillHeld = 0;
        IfAlive(_tapMeterButton)?.CancelButton();
    }

    private void Rest()
    {
        _stillHeld = 0;
        SetTouchable(false);
        _hint.Stop();
        ControlHint.StopHand();
    }

    private void SetTouchable(bool isTouchable)
    {
        _tapMeterButton.SetEnabled(isTouchable);
        _collider.ComponentEnabled = isTouchable;
    }

    private void StopListening()
    {
        if (Alive(_tapMeterButton))
        {
            _tapMeterButton.ButtonDownResponse -= OnButtonDown;
            _tapMeterButton.ButtonUpResponse -= OnButtonUp;
            _tapMeterButton.ButtonFiredResponse -= OnButtonUp;
            _tapMeterButton.ButtonCancelResponse -= OnButtonUp;
        }
    }

    private void OnIdle()
    {
        if (_helps++ >= HELPS_BEFORE_PAW)
        {
            _stillHeld = PAW_LASTS;
            ControlHint.LendPaw();
        }
        _hint.ShowHand();
        VOController.PlayVoiceOver(_hintVO);
        _hint.Start(HINT_DELAY);
    }
}
