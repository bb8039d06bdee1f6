using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>A button to hold. A tap also counts for a moment, and a player who needs too many hints gets help from the pup.</summary>
public class TapHoldUIHandler : TapControlUIHandler
{
    public const string LOCALIZED_VO_PARAMETER = "HintVOParameter";
    public const float HINT_DELAY = 6;

    // The seconds for which a tap and the pup's help count, and the number of hints before the pup helps.
    private const float TAP_LASTS = 0.7f;
    private const float PAW_LASTS = 1.2f;
    private const int HELPS_BEFORE_PAW = 2;

    private Action _onHold;
    private string _hintVO = eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_HINT;
    private bool _isDown;
    private float _stillHeld;
    private int _helps;

    /// <summary>Raised in each frame while the button is held.</summary>
    public event Action OnHold { add => Handlers.AddOnce(ref _onHold, value); remove => _onHold -= value; }

    public bool ButtonDown => _isDown || _stillHeld > 0;

    protected override float FirstHintDelay => HINT_DELAY;

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        StopListening();
        m_TapMeterButton.ButtonDownResponse += OnButtonDown;
        m_TapMeterButton.ButtonUpResponse += OnButtonUp;
        m_TapMeterButton.ButtonCancelResponse += OnButtonUp;
        if (OptionalParameters?.TryGetValue(LOCALIZED_VO_PARAMETER, out var hint) == true)
        {
            _hintVO = hint;
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        StopListening();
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
            m_Hint.Restart();
            Guard.Raise(_onHold);
        }
    }

    public override void Show(bool snap)
    {
        m_Hint.Start(HINT_DELAY);
        _helps = 0;
        base.Show(snap);
    }

    public override List<VOData> GetVODataList() => PrefabVOData.ListOf(_hintVO, eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_INTRO);

    protected virtual void OnButtonDown()
    {
        _isDown = true;
        (_stillHeld, _helps) = (TAP_LASTS, 0);
    }

    protected virtual void OnButtonUp() => _isDown = false;

    protected override void OnTapped() => OnButtonUp();

    protected override void OnShown()
    {
        base.OnShown();
        VOController.TryPlayVoiceOver(eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_INTRO);
    }

    protected override void OnAppPauseChanged(bool isPaused)
    {
        // A player who has left the game holds the button no longer.
        OnButtonUp();
        _stillHeld = 0;
        IfAlive(m_TapMeterButton)?.CancelButton();
    }

    protected override void Rest()
    {
        base.Rest();
        _stillHeld = 0;
    }

    protected override void OnIdle()
    {
        if (_helps++ >= HELPS_BEFORE_PAW)
        {
            _stillHeld = PAW_LASTS;
            ControlHint.LendPaw();
        }
        m_Hint.ShowHand();
        VOController.PlayVoiceOver(_hintVO);
        m_Hint.Start(HINT_DELAY);
    }

    private void StopListening()
    {
        if (Alive(m_TapMeterButton))
        {
            m_TapMeterButton.ButtonDownResponse -= OnButtonDown;
            m_TapMeterButton.ButtonUpResponse -= OnButtonUp;
            m_TapMeterButton.ButtonCancelResponse -= OnButtonUp;
        }
    }
}
