using System;
using Engine.Drawing;
using Engine.Objects;
using Roded.Flow;
using Roded.Timing;

namespace Roded.Videos.UI;

/// <summary>
/// The buttons over a film. A touch anywhere shows them, and one more skips the film; after a while they disappear. They only report what
/// the player wants.
/// </summary>
public sealed class VideoPlayerControls : SceneComponent
{
    private readonly Timer _hideDelayTimer = new(0);
    private readonly Timer _showDelayTimer = new(0);

    /// <summary>A button as large as the whole picture.</summary>
    [Authored]
    private VideoPlayerButton _fullscreenButton;

    [Authored]
    private VideoPlayerButton _skipButton;

    [Authored]
    private VideoPlayerButton _pauseButton;

    [Authored]
    private VideoPlayerSlider _videoSlider;

    private bool _isPaused;
    private Sprite _pauseButtonIdleSprite;
    private Sprite _pauseButtonPressedSprite;
    private Sprite _playButtonIdleSprite;
    private Sprite _playButtonPressedSprite;

    public event Action SkipAction;
    public event Action PauseAction;
    public event Action ResumeAction;

    public VideoPlayerControls()
    {
        _hideDelayTimer.Completed += _ => Hide();
        _showDelayTimer.Completed += _ => Show();
    }

    public bool AreControlsVisible { get; private set; }
    public bool IsFullscreenButtonEnabled { get; set; }
    public bool IsSkipButtonEnabled { get; set; }
    public bool IsPauseButtonEnabled { get; set; }
    public bool IsVideoSliderEnabled { get; set; }

    /// <summary>Whether a touch shows the buttons. Otherwise they appear after a time.</summary>
    public bool ComeWithTouch { get; set; } = true;

    /// <summary>In seconds; 0 lets them stay.</summary>
    public float AutoHideDelay { get; set; } = 3;

    [AliveOrNull]
    public VideoPlayerSlider VideoSlider => IfAlive(_videoSlider);

    public Sprite SkipButtonIdleSprite { set => SetSkipButtonIdleSprite(value); }

    public Sprite SkipButtonPressedSprite { set => SetSkipButtonPressedSprite(value); }

    public Sprite PauseButtonIdleSprite { set => SetPauseButtonIdleSprite(value); }

    public Sprite PauseButtonPressedSprite { set => SetPauseButtonPressedSprite(value); }

    public Sprite PlayButtonIdleSprite { set => _playButtonIdleSprite = value; }

    public Sprite PlayButtonPressedSprite { set => _playButtonPressedSprite = value; }

    public Sprite SliderHandledSprite { set => SetSliderHandleSprite(value); }

    public Sprite SliderBackgroundSprite { set => SetSliderBackgroundSprite(value); }

    public Sprite SliderFillSprite { set => SetSliderFillSprite(value); }

    public float SliderRatio { set => SetSliderRatio(value); }

    public static void RegisterButtonAction(VideoPlayerButton button, Action action) => IfAlive(button)?.Released += action;

    public static void UnregisterButtonAction(VideoPlayerButton button, Action action) => IfAlive(button)?.Released -= action;

    public static void SetButtonActive(VideoPlayerButton button, bool isActive) => IfAlive(button)?.SceneObject.SetActive(isActive);

    /// <param name="delay">In seconds.</param>
    public void Show(float delay)
    {
        if (delay > 0)
        {
            Start(_showDelayTimer, delay);
        }
        else
        {
            Show();
        }
    }

    public void Show()
    {
        AreControlsVisible = true;
        SetSkipButtonVisible(IsSkipButtonEnabled);
        SetPauseButtonVisible(IsPauseButtonEnabled);
        SetVideoSliderVisible(IsVideoSliderEnabled);
        if (AutoHideDelay > 0)
        {
            Start(_hideDelayTimer, AutoHideDelay);
        }
    }

    public void Hide()
    {
        AreControlsVisible = false;
        SetSkipButtonVisible(false);
        SetPauseButtonVisible(false);
        SetVideoSliderVisible(false);
    }

    public void SkipVideo() => Guard.Raise(SkipAction);

    public bool ShouldShowControls() => IsSkipButtonEnabled || IsPauseButtonEnabled || IsVideoSliderEnabled;

    public void SetFullscreenButtonActive(bool isActive) => SetButtonActive(_fullscreenButton, isActive);

    public void SetSkipButtonVisible(bool isVisible) => IfAlive(_skipButton)?.SetEnabled(isVisible);

    public void SetPauseButtonVisible(bool isVisible) => IfAlive(_pauseButton)?.SetEnabled(isVisible);

    public void SetVideoSliderVisible(bool isVisible) => IfAlive(_videoSlider)?.SetEnabled(isVisible);

    public void SetSkipButtonIdleSprite(Sprite sprite) => IfAlive(_skipButton)?.SetIdleSprite(sprite);

    public void SetSkipButtonPressedSprite(Sprite sprite) => IfAlive(_skipButton)?.SetPressedSprite(sprite);

    public void SetPauseButtonIdleSprite(Sprite sprite)
    {
        _pauseButtonIdleSprite = sprite;
        IfAlive(_pauseButton)?.SetIdleSprite(sprite);
    }

    public void SetPauseButtonPressedSprite(Sprite sprite)
    {
        _pauseButtonPressedSprite = sprite;
        IfAlive(_pauseButton)?.SetPressedSprite(sprite);
    }

    public void SetSliderHandleSprite(Sprite sprite) => IfAlive(_videoSlider)?.SetHandleSprite(sprite);

    public void SetSliderBackgroundSprite(Sprite sprite) => IfAlive(_videoSlider)?.SetBackgroundSprite(sprite);

    public void SetSliderFillSprite(Sprite sprite) => IfAlive(_videoSlider)?.SetFillSprite(sprite);

    /// <summary>From 0 to 1.</summary>
    public void SetSliderRatio(float ratio) => IfAlive(_videoSlider)?.Value = ratio;

    public void UpdateHideDelayTimer() => _hideDelayTimer.ManagedUpdate();

    public void UpdateShowDelayTimer() => _showDelayTimer.ManagedUpdate();

    public void PauseHideDelayTimer() => _hideDelayTimer.Pause();

    public void ResumeHideDelayTimer()
    {
        // Only a timer that was running starts again.
        if (_hideDelayTimer.IsStarted)
        {
            _hideDelayTimer.Resume();
        }
    }

    protected override void OnEnabled()
    {
        RegisterButtonAction(_fullscreenButton, OnFullscreenButtonReleased);
        RegisterButtonAction(_skipButton, OnSkipButtonReleased);
        RegisterButtonAction(_pauseButton, OnPauseButtonReleased);
        IfAlive(FlowManager.Existing?.BackButton)?.Pressed += OnSkipButtonReleased;
    }

    protected override void OnDisabled()
    {
        UnregisterButtonAction(_fullscreenButton, OnFullscreenButtonReleased);
        UnregisterButtonAction(_skipButton, OnSkipButtonReleased);
        UnregisterButtonAction(_pauseButton, OnPauseButtonReleased);
        IfAlive(FlowManager.Existing?.BackButton)?.Pressed -= OnSkipButtonReleased;
    }

    protected override void OnFrame()
    {
        UpdateHideDelayTimer();
        UpdateShowDelayTimer();
    }

    private static void Start(Timer timer, float seconds)
    {
        timer.Duration = seconds;
        timer.Start();
    }

    private void OnFullscreenButtonReleased()
    {
        if (!AreControlsVisible && ComeWithTouch && ShouldShowControls())
        {
            _showDelayTimer.Stop();
            Show();
        }
        else if (IsFullscreenButtonEnabled)
        {
            SkipVideo();
        }
    }

    private void OnSkipButtonReleased()
    {
        if (IsSkipButtonEnabled)
        {
            SkipVideo();
        }
    }

    private void OnPauseButtonReleased()
    {
        var (idle, pressed) = _isPaused ? (_pauseButtonIdleSprite, _pauseButtonPressedSprite) : (_playButtonIdleSprite, _playButtonPressedSprite);
        IfAlive(_pauseButton)?.SetIdleSprite(idle);
        IfAlive(_pauseButton)?.SetPressedSprite(pressed);
        Guard.Raise(_isPaused ? ResumeAction : PauseAction);
        _isPaused = !_isPaused;
    }
}
