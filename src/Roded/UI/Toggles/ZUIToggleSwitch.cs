using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI.Styles;

namespace Roded.UI;

/// <summary>A switch that slides from one side to the other.</summary>
public class ZUIToggleSwitch : ZUIToggle
{
    [Authored]
    private ZUIImage _background;

    [Authored]
    private ZUIImage _foreground;

    [Authored]
    private RectTransform _offPositionAnchor;

    [Authored]
    private RectTransform _onPositionAnchor;

    /// <summary>What slides.</summary>
    [Authored]
    private RectTransform _stateIndicator;

    [Authored]
    private Ease _easeType = Ease.InQuad;

    [Authored]
    private float _animationDuration;

    // Changes before that are shown at once, without a slide.
    private bool _isInitialized;
    private bool _wasOnAtCreation;

    [Authored]
    private Color _backgroundColorActive = Color.White;

    [Authored]
    private Color _backgroundColorInactive = Color.White;

    public bool ShouldStyleBackground => ZUIStyleResource.ShouldStyleBackground(ActiveStyleMask);

    protected override void OnCreated()
    {
        base.OnCreated();
        _wasOnAtCreation = IsOn;
        if (GetComponent<ToggleGroup>() is { } group)
        {
            group.AllowsNone = true;
        }
        PlaceIndicator();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Nobody tells it of changes while it is switched off.
        Tweens.Kill(this);
        PlaceIndicator();
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        _isInitialized = IsOn == _wasOnAtCreation;
    }

    protected override void OnValueChanged(bool isOn)
    {
        base.OnValueChanged(isOn);
        if (_isInitialized)
        {
            AnimateIndicator();
        }
        else
        {
            _isInitialized = true;
            PlaceIndicator();
        }
    }

    protected override void SetStyle(ZUIStyleResource style)
    {
        base.SetStyle(style);
        if (!Alive(style) || !ShouldStyleBackground)
        {
            return;
        }
        _backgroundColorActive = style.ToggleSwitchColors.NormalColor;
        _backgroundColorInactive = style.ToggleSwitchColors.DisabledColor;
        if (Alive(_foreground))
        {
            _foreground.Color = style.NeutralColor;
        }
        UpdateBackgroundColor(IsOn ? 1 : 0);
    }

    private void PlaceIndicator()
    {
        if (Alive(_stateIndicator))
        {
            var anchor = IsOn ? _onPositionAnchor : _offPositionAnchor;
            _stateIndicator.Position = Alive(anchor) ? anchor.Position : Vector3.Zero;
            UpdateBackgroundColor(IsOn ? 1 : 0);
        }
    }

    private void AnimateIndicator()
    {
        if (!Alive(_stateIndicator))
        {
            return;
        }
        Tweens.Kill(this);
        var (start, end) = IsOn ? (0, 1) : (1, 0);
        Tweens.To(() => start, ShowRatio, end, _animationDuration).WithEase(_easeType).WithTarget(this);
    }

    private void ShowRatio(float ratio)
    {
        ratio = Maths.Clamp01(ratio);
        UpdateBackgroundColor(ratio);
        if (Alive(_stateIndicator) && Alive(_offPositionAnchor) && Alive(_onPositionAnchor))
        {
            _stateIndicator.Position = Vector3.Lerp(_offPositionAnchor.Position, _onPositionAnchor.Position, ratio);
        }
    }

    private void UpdateBackgroundColor(float ratio)
    {
        if (ShouldStyleBackground && Alive(_background))
        {
            _background.Color = Color.Lerp(_backgroundColorInactive, _backgroundColorActive, ratio);
        }
    }
}
