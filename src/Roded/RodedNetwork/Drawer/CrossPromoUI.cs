using System;
using System.Globalization;
using System.Linq;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Audio;
using Roded.Cameras;
using Roded.Colors;
using Roded.Debugging;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.RodedNetwork.Telemetry;
using Roded.Services;
using Roded.Timing;
using Roded.UI.Components;
using Roded.UI.Components.Text;
using Roded.UI.Styles;

namespace Roded.RodedNetwork.Drawer;

/// <summary>The visible parts of the drawer: the strip with its icons, its buttons, and the word "AD".</summary>
public sealed class CrossPromoUI : SceneComponent
{
    /// <summary>How far things go to be out of sight.</summary>
    private const float HiddenPositionDifference = 160;

    private const string Tag = "CrossPromo";
    private const float DarkenedBy = 0.5f;

    // Around the word, in units of the strip.
    private static readonly Vector2 s_plateMargin = new(25, 10);

    /// <summary>Moves from one edge of the screen to the other.</summary>
    [Authored, Needed]
    private Transform m_Root;

    [Authored, Needed]
    private Transform m_TopScreenAnchor;

    [Authored, Needed]
    private Transform m_BottomScreenAnchor;

    /// <summary>The strip. Its parent also holds the two others, and grows with the screen.</summary>
    [Authored, Needed]
    private UIPanel m_Panel;

    /// <summary>With the buttons for a strip at the bottom: they stay when that has gone.</summary>
    [Authored, Needed]
    private UIPanel m_TopPanel;

    /// <summary>The same for a strip at the top.</summary>
    [Authored, Needed]
    private UIPanel m_BottomPanel;

    [Authored, Needed]
    private UIButton m_TopShowTrayButton;

    [Authored, Needed]
    private UIButton m_TopHideTrayButton;

    [Authored, Needed]
    private UIButton m_BottomShowTrayButton;

    [Authored, Needed]
    private UIButton m_BottomHideTrayButton;

    /// <summary>Holds the buttons that close the strip, one for each edge of it.</summary>
    [Authored, Needed]
    private SceneObject m_HideButtonAnchor;

    [Authored, Needed]
    private UIButton m_HideButtonTop;

    [Authored, Needed]
    private UIButton m_HideButtonBottom;

    /// <summary>Holds the parts that are only shown while the strip is open.</summary>
    [Authored, Needed]
    private SceneObject m_HideOffscreenAnchor;

    [Authored, Needed]
    private SceneObject m_TouchBlocker;

    /// <summary>Holds the two ends between which icons are seen. Those keep to the screen and not to the size of the strip.</summary>
    [Authored, Needed]
    private Transform m_ScrollLimitParent;

    // The buttons stay at the edges of the screen, whatever the size of the strip.

    [Authored, Needed]
    private RepositionToResizeCam m_TrayButtonParent;

    [Authored, Needed]
    private RepositionToResizeCam m_AdvertisementTextResize;

    [Authored, Needed]
    private RepositionToResizeCam m_HideButtonResize;

    [Authored, Needed]
    private Renderer m_Background;

    /// <summary>Where one of them has a place at an edge, it keeps that too.</summary>
    [Authored]
    private Renderer[] m_DarkenedBackgrounds = [];

    [Authored, Needed]
    private LocalizedText m_AdvertisementText;

    [Authored, Needed]
    private Transform m_AdvertisementTextBackground;

    /// <summary>Where the word stands beside the buttons, and where it stands without them.</summary>
    [Authored]
    private Vector3 m_AdTextWithButtonPosition;

    [Authored]
    private Vector3 m_AdTextNoButtonPosition;

    private eScreenPosition _currentPosition;
    private float _inwards;
    private Transform _tray;
    private Vector3 _initialTrayScale;
    private Vector3 _initialScrollLimitsScale;
    private float _inverseTrayScaler = 1;
    private RepositionToResizeCam[] _atEdges = [];
    private CrossPromoConfiguration _config;
    private AutoTimer _timeSpentInView;
    private float _totalTimeSpent;
    private IDisplay _display;

    public event Action TrayOpened;
    public event Action TrayClosed;
    public event Action TrayButtonFired;
    public event Action HideButtonFired;

    /// <summary>Raised when it was shown or hidden, and tells whether that happened at once.</summary>
    public event Action<bool> Visible;

    /// <inheritdoc cref="Visible"/>
    public event Action<bool> Invisible;

    /// <summary>Told how much larger it is than on the screen that it was made for.</summary>
    public event Action<float> TrayScaleChange;

    public enum eScreenPosition
    {
        BOTTOM = 0,
        TOP = 1,
    }

    /// <summary>Whether it may be seen at all.</summary>
    public bool IsVisible { get; private set; } = true;

    public bool IsTrayOpen { get; private set; }

    /// <summary>How much of the screen it takes, in units of the interface.</summary>
    public float TrayHeight => 2 * _inwards * _tray.LossyScale.Y;

    private static CrossPromoLocation Location => CrossPromoDrawer.Existing?.CurrentLocation;

    private static bool IsClosable => Location is { AllowTrayToClose: true };

    private UIPanel[] Bars => [m_TopPanel, m_BottomPanel];

    public void SetToAnchor(eScreenPosition position)
    {
        _currentPosition = position;
        var isTop = position == eScreenPosition.TOP;
        m_Root.SetParent(isTop ? m_TopScreenAnchor : m_BottomScreenAnchor, keepWorldPose: false);
        PlaceTray();
        m_Panel.HiddenPositionDiff = new Vector3(0, isTop ? HiddenPositionDifference : -HiddenPositionDifference, 0);
        m_Panel.HideImmediate(stopAnimation: true);
        HideBarsImmediately();
    }

    public void SetVisible(bool visible, bool instant)
    {
        if (visible == IsVisible)
        {
            return;
        }
        IsVisible = visible;
        m_Root.SceneObject.SetActive(visible);
        m_TouchBlocker.SetActive(visible);
        if (visible && !instant)
        {
            m_Panel.HideImmediate(stopAnimation: true);
            HideBarsImmediately();
        }
        Guard.Raise(visible ? Visible : Invisible, instant);
    }

    public void Show()
    {
        if (!m_Panel.IsHidden)
        {
            return;
        }
        IsTrayOpen = true;
        Guard.Raise(TrayOpened);
        DrawerUserActivity.OpenVNDrawer();
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.DrawerDisplayed, "true");
        m_HideOffscreenAnchor.SetActive(true);
        m_TouchBlocker.SetActive(IsVisible);
        UpdateCloseButtons(isShown: true);
        UpdateTrayButtons();
        UpdateLabel();
        AudioManager.Instance?.PlaySFX("Audio/SFX/QVKM_CP_TrayIN", volume: 1);
        foreach (var panel in (UIPanel[])[m_Panel, .. Bars])
        {
            panel.Show(playSFX: true, canPause: true, useUnscaledTime: false);
        }
        StartTimer();
    }

    /// <param name="hideTrayButton">Whether to hide the button as well that would open it again.</param>
    public void Hide(bool immediate, bool hideTrayButton, bool trayHasContent)
    {
        var wasOpen = IsTrayOpen;
        IsTrayOpen = false;
        _timeSpentInView?.Stop();
        if (wasOpen)
        {
            Guard.Raise(TrayClosed);
        }
        if (immediate || !wasOpen)
        {
            m_Panel.HideImmediate(stopAnimation: true);
            OnPanelAnimationComplete(isHidden: true);
        }
        else
        {
            AudioManager.Instance?.PlaySFX("Audio/SFX/QVKM_CP_TrayOUT", volume: 1);
            m_Panel.Hide(playSFX: true, canPause: true, useUnscaledTime: false);
        }
        var staysReachable = !hideTrayButton && trayHasContent;
        if (!staysReachable && immediate)
        {
            HideBarsImmediately();
            return;
        }
        foreach (var bar in Bars)
        {
            if (staysReachable)
            {
                bar.Show(playSFX: false, canPause: true, useUnscaledTime: false);
            }
            else
            {
                bar.Hide(playSFX: false, canPause: true, useUnscaledTime: false);
            }
        }
    }

    protected override void OnCreated()
    {
        _tray = m_Panel.Transform.Parent;
        (_inwards, _initialTrayScale, _initialScrollLimitsScale) = (_tray.LocalPosition.Y, _tray.LocalScale, m_ScrollLimitParent.LocalScale);
        foreach (var button in new[] { m_TopShowTrayButton, m_TopHideTrayButton, m_BottomShowTrayButton, m_BottomHideTrayButton })
        {
            button.ButtonFiredResponse += OnTrayButtonFired;
        }
        m_HideButtonTop.ButtonFiredResponse += OnHideButtonFired;
        m_HideButtonBottom.ButtonFiredResponse += OnHideButtonFired;
        m_Panel.PanelAnimationComplete += OnPanelAnimationComplete;
        _atEdges = [m_TrayButtonParent, m_AdvertisementTextResize, m_HideButtonResize, .. m_DarkenedBackgrounds.Select(static background => background.GetComponent<RepositionToResizeCam>()).Where(Alive)];
        foreach (var place in _atEdges)
        {
            // Told when to look, as only this knows how large the strip is.
            place.ComponentEnabled = false;
        }
        m_HideOffscreenAnchor.SetActive(false);
        m_HideButtonAnchor.SetActive(false);
    }

    protected override void OnFirstFrame()
    {
        SetUpBackgrounds();
        if (CrossPromoDrawer.Existing is { Configuration: { } configuration } && CrossPromoDrawer.IsReady)
        {
            OnConfigurationUpdated(configuration);
        }
        else
        {
            CrossPromoDrawer.ConfigurationUpdated += OnConfigurationUpdated;
        }
    }

    protected override void OnDestroyed()
    {
        CrossPromoDrawer.ConfigurationUpdated -= OnConfigurationUpdated;
        _display?.AspectRatioChanged -= OnAspectRatioChanged;
        _timeSpentInView?.Dispose();
    }

    private static void Paint(Renderer renderer, Color color) => renderer.Material.SetColor("_Color", color);

    private void SetUpBackgrounds()
    {
        if (ZUIStyle.Instance?.Style is not { } style)
        {
            Devorni.LogWarning(Tag, "There currently is no Style set to choose material colours with for your tray. Is your ZUIStyle scriptable asset missing a reference?");
            return;
        }
        Paint(m_Background, style.PrimaryColor);
        foreach (var renderer in m_DarkenedBackgrounds)
        {
            Paint(renderer, ((Color)style.PrimaryColor).Darken(DarkenedBy));
        }
    }

    private void OnConfigurationUpdated(CrossPromoConfiguration configuration)
    {
        _config = configuration;
        m_Panel.AnimationDuration = m_TopPanel.AnimationDuration = m_BottomPanel.AnimationDuration = configuration.TrayPopUpTime;
        _display = CoreServices.Get<IHardwareService>()?.GetDevice<IDisplay>();
        _display?.AspectRatioChanged -= OnAspectRatioChanged;
        _display?.AspectRatioChanged += OnAspectRatioChanged;
        UpdateScale();
        UpdateLabel();
    }

    private void OnAspectRatioChanged(IDisplay display) => UpdateScale();

    private void UpdateScale()
    {
        if (_config.TrayScaler == 0 || _config.TrayTargetAspectRatio == 0)
        {
            return;
        }
        var screen = CameraManager.Instance?.GUICamera?.PixelRect ?? new Rect(0, 0, Window.Width, Window.Height);
        var scale = _config.TrayScaler * (Math.Max(screen.Width, screen.Height) / Math.Min(screen.Width, screen.Height)) / _config.TrayTargetAspectRatio;
        _inverseTrayScaler = 1 / scale;
        _tray.LocalScale = _initialTrayScale * scale;
        m_ScrollLimitParent.LocalScale = _initialScrollLimitsScale * _inverseTrayScaler;
        PlaceTray();
        foreach (var place in _atEdges)
        {
            place.Scaler = new Vector2(_inverseTrayScaler, 1);
            place.Refresh(forceReposition: true);
        }
        Guard.Raise(TrayScaleChange, scale);
    }

    // Just so far inwards that all of it is seen.
    private void PlaceTray()
    {
        var inwards = _inwards * _tray.LocalScale.Y / _initialTrayScale.Y;
        _tray.LocalPosition = new Vector3(0, _currentPosition == eScreenPosition.TOP ? -inwards : inwards, 0);
    }

    private void HideBarsImmediately()
    {
        foreach (var bar in Bars)
        {
            bar.HideImmediate(stopAnimation: true);
        }
    }

    private void OnPanelAnimationComplete(bool isHidden)
    {
        if (isHidden)
        {
            UpdateTrayButtons();
            UpdateCloseButtons(isShown: false);
            m_HideOffscreenAnchor.SetActive(false);
        }
    }

    private void UpdateCloseButtons(bool isShown)
    {
        m_HideButtonAnchor.SetActive(isShown && IsClosable);
        m_HideButtonTop.SceneObject.SetActive(_currentPosition == eScreenPosition.BOTTOM);
        m_HideButtonBottom.SceneObject.SetActive(_currentPosition == eScreenPosition.TOP);
    }

    // The same button opens and closes it. Where it can't be closed, there is none while it is open.
    private void UpdateTrayButtons()
    {
        var state = CrossPromoDrawer.Existing is { IsActive: true } drawer ? drawer.CurrentState : CrossPromoController.eState.HIDE_WITHOUT_TRAY_BUTTON;
        var closes = state == CrossPromoController.eState.SHOW && IsClosable;
        var opens = state is CrossPromoController.eState.HIDE_WITH_TRAY_BUTTON or CrossPromoController.eState.HIDE_IMMEDIATE_WITH_TRAY_BUTTON;
        var isTop = _currentPosition == eScreenPosition.TOP;
        m_TopShowTrayButton.SceneObject.SetActive(closes && !isTop);
        m_TopHideTrayButton.SceneObject.SetActive(opens && !isTop);
        m_BottomShowTrayButton.SceneObject.SetActive(closes && isTop);
        m_BottomHideTrayButton.SceneObject.SetActive(opens && isTop);
    }

    private void UpdateLabel()
    {
        if (!Alive(_config))
        {
            return;
        }
        var isRight = _config.AdTextPosition == eAdTextPosition.RIGHT;
        var place = isRight && IsClosable ? m_AdTextWithButtonPosition : m_AdTextNoButtonPosition;
        m_AdvertisementTextResize.StartPosition = place with { X = isRight ? -place.X : place.X, Y = _currentPosition == eScreenPosition.TOP ? -place.Y : place.Y };
        m_AdvertisementTextResize.Refresh(forceReposition: true);
        m_AdvertisementText.DefaultText = _config.AdText;
        m_AdvertisementText.SetKey(_config.AdTextLocalizationKey);
        var (bounds, scale) = (m_AdvertisementText.GetComponent<WorldText>().Bounds, _tray.LossyScale);
        m_AdvertisementTextBackground.Position = bounds.Center with { Z = m_AdvertisementTextBackground.Position.Z };
        m_AdvertisementTextBackground.LocalScale = new Vector3(bounds.Size.X / scale.X + s_plateMargin.X, bounds.Size.Y / scale.Y + s_plateMargin.Y, 1);
    }

    private void StartTimer()
    {
        if (_timeSpentInView is null)
        {
            _timeSpentInView = new AutoTimer(1);
            _timeSpentInView.Completed += OnSecondOver;
        }
        _timeSpentInView.Reset();
        _timeSpentInView.Start();
    }

    private void OnSecondOver(ITimer timer)
    {
        _totalTimeSpent += timer.TimeElapsed;
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.Duration, ((int)_totalTimeSpent).ToString(CultureInfo.InvariantCulture));
        timer.Reset();
        timer.Start();
    }

    private void OnTrayButtonFired() => Guard.Raise(TrayButtonFired);

    private void OnHideButtonFired() => Guard.Raise(HideButtonFired);
}
