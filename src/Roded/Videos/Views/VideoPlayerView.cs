/*
 * Runs a film on a screen of its own and ties the buttons and the slider to the player. OnEnabled
 * hooks the handlers up and keeps the camera's colour, and OnDisabled undoes both. OnViewLoaded
 * takes the callbacks and the film from the flow parameters and starts it. The end or a skip comes
 * back as an event of the player, which is told to telemetry and then closes the screen through
 * the flow. OnFrame moves the slider with the film, except during a drag, when the slider's
 * handlers share the fields for the ratio and the pause.
 */
using System.Collections.Generic;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Cameras;
using Roded.Flow;
using Roded.FrameHooks;
using Roded.Videos.Assets;
using Roded.Videos.UI;

namespace Roded.Videos.Views;

/// <summary>The screen that shows a film with its buttons. It closes when the film is over or skipped.</summary>
public class VideoPlayerView : View
{
    public static class FlowParameterKeys
    {
        public const string Callbacks = "CALLBACKS";
        public const string Resource = "RESOURCE";
    }

    [Needed]
    public RodedVideoPlayer Player;

    public VideoResource Resource;

    [Needed]
    public VideoPlayerControls Controls;

    [Authored]
    private Camera _camera;

    [Authored]
    private bool _playOnViewLoaded = true;

    private Color _backgroundBefore;
    private bool _isDraggingSlider;
    /// <summary>
    /// Where the film goes when the drag ends, as a part of its length.
    /// </summary>
    private float _playbackRatio;
    private bool _wasPausedOnDragStart;

    /// <summary>
    /// False goes back to the system's setting, not to whatever value was there before.
    /// </summary>
    public static void DisableScreenTimeout(bool disable) => ScreenControl.SleepTimeout = disable ? ScreenControl.NeverSleep : ScreenControl.SystemSetting;

    /// <summary>
    /// Every bit of the flag must be in the mask: with mask 5, flag 4 is set, but flag 6 is not, as
    /// 5 &amp; 6 is only 4.
    /// </summary>
    public static bool IsFlagSet(VideoResourceControlFlags mask, VideoResourceControlFlags flag) => (mask & flag) == flag;

    /// <summary>
    /// Prefers the camera given, then the manager's GUI camera. Null if there is neither, so
    /// callers check the result.
    /// </summary>
    [AliveOrNull]
    public static Camera GetCamera(Camera camera) => IfAlive(camera) ?? CameraManager.Existing?.GUICamera;

    public static void ConfigureControls(VideoPlayerControls controls, VideoResource resource)
    {
        // If either is missing, the controls keep what they had.
        if (!Alive(controls) || !Alive(resource))
        {
            return;
        }
        var mask = resource.UIControlsMask;
        controls.AutoHideDelay = resource.UIControlsHideDelay;
        // A film that can't be skipped has neither this button nor the skip button, whatever its
        // mask says. Pause and slider depend on the mask alone.
        controls.IsFullscreenButtonEnabled = resource.IsSkippable && IsFlagSet(mask, VideoResourceControlFlags.FullscreenButton);
        controls.IsSkipButtonEnabled = resource.IsSkippable && IsFlagSet(mask, VideoResourceControlFlags.SkipButton);
        controls.IsPauseButtonEnabled = IsFlagSet(mask, VideoResourceControlFlags.PauseButton);
        controls.IsVideoSliderEnabled = IsFlagSet(mask, VideoResourceControlFlags.Slider);
        controls.SkipButtonIdleSprite = resource.SkipButtonSprite;
        controls.SkipButtonPressedSprite = resource.SkipButtonSpriteOnPress;
        controls.PauseButtonIdleSprite = resource.PauseButtonSprite;
        controls.PauseButtonPressedSprite = resource.PauseButtonSpriteOnPress;
        controls.PlayButtonIdleSprite = resource.PlayButtonSprite;
        controls.PlayButtonPressedSprite = resource.PlayButtonSpriteOnPress;
        controls.SliderHandledSprite = resource.SliderHandleSprite;
        controls.SliderBackgroundSprite = resource.SliderBackgroundSprite;
        controls.SliderFillSprite = resource.SliderFillSprite;
        // Comes last, so that the controls appear with their delays, buttons and sprites already
        // set.
        if (resource.IsUIVisibleOnPlaybackStart)
        {
            controls.Show(resource.UIControlsShowDelay);
        }
    }

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        // The callbacks must be on the player before Play below, or they would miss what it
        // reports while starting.
        if (parameters?.GetValueOrDefault(FlowParameterKeys.Callbacks) is VideoPlayerCallbacks callbacks && Alive(Player))
        {
            Player.ErrorReceived += callbacks.ErrorReceived;
            Player.FrameReady += callbacks.FrameReady;
            Player.FrameDropped += callbacks.FrameDropped;
            Player.PlaybackCompleted += callbacks.PlaybackCompleted;
            Player.PlaybackLooped += callbacks.PlaybackLooped;
            Player.PlaybackSkipped += callbacks.PlaybackSkipped;
            Player.PlaybackStarted += callbacks.PlaybackStarted;
            Player.PrepareCompleted += callbacks.PrepareCompleted;
            Player.SeekCompleted += callbacks.SeekCompleted;
        }
        // Without the key, the film already in the field stays. With it the field is replaced, and
        // a value of another type leaves it null.
        if (parameters?.TryGetValue(FlowParameterKeys.Resource, out var resource) == true)
        {
            Resource = resource as VideoResource;
        }
        // When this is off, the screen waits for someone to call Play.
        if (_playOnViewLoaded)
        {
            Play(Resource);
        }
    }

    public void Play(VideoResource resource)
    {
        // Only the look of the screen depends on a living film. The player is called in either
        // case and gets the resource as it is.
        if (Alive(resource))
        {
            ConfigureControls(Controls, resource);
            if (GetCamera(_camera) is { } camera)
            {
                camera.Background = resource.BackgroundColor;
            }
        }
        IfAlive(Player)?.Play(resource);
    }

    /// <summary>Unless whoever waited for the film has gone on already, which takes this screen away too.</summary>
    public virtual void Close() => DelayCall.ByOneFrame(() =>
    {
        // A frame later the view may be gone, the flow busy or another view in front. The action
        // goes to the flow and not to this view, so without these checks it could reach a
        // different screen.
        if (FlowManager.Existing is { IsBusy: false } flow && Alive(this) && flow.CurrentView == this)
        {
            flow.TriggerAction("CLOSE");
        }
    });

    public void Skip() => IfAlive(Player)?.Skip();

    public void Pause() => IfAlive(Player)?.Pause();

    public void Resume() => IfAlive(Player)?.Resume();

    /// <summary>
    /// Each handler added here has its counterpart in OnDisabled. Keep the two in step, or a screen
    /// that is enabled again would handle an event twice.
    /// </summary>
    protected override void OnEnabled()
    {
        if (Alive(Controls))
        {
            Controls.SkipAction += Skip;
            Controls.PauseAction += Pause;
            Controls.ResumeAction += Resume;
            if (Controls.VideoSlider is { } slider)
            {
                slider.DragStarted += OnSliderDragStarted;
                slider.DragEnded += OnSliderDragEnded;
                slider.ValueUpdated += OnSliderValueUpdated;
            }
        }
        if (Alive(Player))
        {
            Player.PlaybackStarted += OnPlaybackStarted;
            Player.PlaybackCompleted += OnPlaybackCompleted;
            Player.PlaybackSkipped += OnPlaybackSkipped;
        }
        // Has to be read before Play paints the camera, or OnDisabled would bring back the film's
        // colour instead of the former one.
        _backgroundBefore = GetCamera(_camera)?.Background ?? default;
        DisableScreenTimeout(true);
    }

    protected override void OnDisabled()
    {
        // The controls and the player may have been destroyed before this view, so each is checked
        // again.
        if (Alive(Controls))
        {
            Controls.SkipAction -= Skip;
            Controls.PauseAction -= Pause;
            Controls.ResumeAction -= Resume;
            if (Controls.VideoSlider is { } slider)
            {
                slider.DragStarted -= OnSliderDragStarted;
                slider.DragEnded -= OnSliderDragEnded;
                slider.ValueUpdated -= OnSliderValueUpdated;
            }
        }
        if (Alive(Player))
        {
            Player.PlaybackStarted -= OnPlaybackStarted;
            Player.PlaybackCompleted -= OnPlaybackCompleted;
            Player.PlaybackSkipped -= OnPlaybackSkipped;
        }
        if (GetCamera(_camera) is { } camera)
        {
            camera.Background = _backgroundBefore;
        }
        DisableScreenTimeout(false);
    }

    protected override void OnFrame()
    {
        // During a drag the handle belongs to the finger. Writing the player's time then would
        // pull it back each frame.
        if (Alive(Controls) && !_isDraggingSlider && Alive(Player))
        {
            Controls.SliderRatio = Player.NormalizedTime;
        }
    }

    private void OnPlaybackStarted(VideoResource resource)
    {
        if (Alive(resource))
        {
            VideoPlayerViewTelemetry.OnPlaybackStarted(resource.Name);
        }
    }

    /// <summary>
    /// Close stands outside the check because the film may be gone by now: VideoView destroys its
    /// copy in its own callback for the same event. The screen has to close even so, only without
    /// telemetry.
    /// </summary>
    private void OnPlaybackCompleted(VideoResource resource)
    {
        if (Alive(resource))
        {
            VideoPlayerViewTelemetry.OnPlaybackCompleted(resource.Name);
        }
        Close();
    }

    private void OnPlaybackSkipped(VideoResource resource)
    {
        if (Alive(resource))
        {
            VideoPlayerViewTelemetry.OnPlaybackSkipped(resource.Name);
        }
        Close();
    }

    /// <summary>
    /// Holds the film still during the drag and remembers whether it was paused before, so that the
    /// end of the drag doesn't start a film the player had paused. The current time is the first
    /// ratio, which makes a drag without any movement end where it began.
    /// </summary>
    private void OnSliderDragStarted()
    {
        _isDraggingSlider = true;
        Controls.PauseHideDelayTimer();
        (_playbackRatio, _wasPausedOnDragStart) = (Player.NormalizedTime, Player.IsPaused);
        if (!_wasPausedOnDragStart)
        {
            Player.Pause();
        }
    }

    /// <summary>
    /// Only notes the value; the seek waits for the end of the drag. Values that come outside a
    /// drag are ignored.
    /// </summary>
    private void OnSliderValueUpdated(float value)
    {
        if (_isDraggingSlider)
        {
            _playbackRatio = value;
        }
    }

    /// <summary>
    /// Seeks once and then resumes only what the drag itself had paused. A running film dragged
    /// from 0.2 to 0.6 stops at 0.2, is set to 0.6 and goes on; one that was paused is set to 0.6
    /// and stays paused.
    /// </summary>
    private void OnSliderDragEnded()
    {
        _isDraggingSlider = false;
        Controls.ResumeHideDelayTimer();
        Player.NormalizedTime = _playbackRatio;
        if (!_wasPausedOnDragStart)
        {
            Player.Resume();
        }
    }
}
