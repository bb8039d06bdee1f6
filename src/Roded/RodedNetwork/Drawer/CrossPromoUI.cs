using System;
using System.Globalization;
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

/// <summary>What one sees of the drawer: the strip with its icons, its buttons, and the word that says that this is advertising.</summary>
public sealed class CrossPromoUI : SceneComponent
{
    /// <summary>How far things go to be out of sight.</summary>
    private const float HiddenPositionDifference = 160;

    private const string Tag = "CrossPromo";
    private const float DarkenedBy = 0.5f;

    // Around the word, in units of the strip.
    private static readonly Vector2 s_plateMargin = new(25, 10);

    /// <summary>Moves from one edge of the screen to the other. As the strip is always as wide as the screen, all in it grows with that.</summary>
    [Authored, Needed]
    private Transform m_Root;

    [Authored, Needed]
    private Transform m_TopScreenAnchor;

    [Authored, Needed]
    private Transform m_BottomScreenAnchor;

    /// <summary>The strip.</summary>
    [Authored, Needed]
    private UIPanel m_Panel;

    /// <summary>With the button that stays when the strip has gone.</summary>
    [Authored, Needed]
    private UIPanel m_TrayButtonPanel;

    [Authored, Needed]
    private UIButton m_TrayButton;

    [Authored, Needed]
    private UIButton m_HideButton;

    [Authored, Needed]
    private Renderer m_Background;

    [Authored]
    private Renderer[] m_DarkenedBackgrounds = [];

    [Authored, Needed]
    private LocalizedText m_AdvertisementText;

    [Authored, Needed]
    private Transform m_AdvertisementTextBackground;

    /// <summary>Where the word stands beside the button that closes the strip, and where it stands without one.</summary>
    [Authored]
    private Vector3 m_AdTextWithButtonPosition;

    [Authored]
    private Vector3 m_AdTextNoButtonPosition;

    private eScreenPosition _currentPosition;
    private float _inwards;
    private Vector3 _initialScale;
    private CrossPromoConfiguration _config;
    private AutoTimer _timeSpentInView;
    private float _totalTimeSpent;
    private IDisplay _display;

    public event Action TrayOpened;
    public event Action TrayClosed;
    public event Action TrayButtonFired;
    public event Action HideButtonFired;

    /// <summary>Told whether that happened at once.</summary>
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

    /// <summary>It may be seen at all.</summary>
    public bool IsVisible { get; private set; } = true;

    public bool IsTrayOpen { get; private set; }

    /// <summary>How much of the screen it takes, in units of the interface.</summary>
    public float TrayHeight => 2 * _inwards * m_Root.LossyScale.Y;

    private static CrossPromoLocation Location => CrossPromoDrawer.Existing?.CurrentLocation;

    public void SetToAnchor(eScreenPosition position)
    {
        _currentPosition = position;
        var isTop = position == eScreenPosition.TOP;
        m_Root.SetParent(isTop ? m_TopScreenAnchor : m_BottomScreenAnchor, keepWorldPose: false);
        foreach (var panel in new[] { m_Panel, m_TrayButtonPanel })
        {
            panel.Initialize();
            panel.DisplayedPosition = panel.DisplayedPosition with { Y = isTop ? -_inwards : _inwards };
            panel.HiddenPositionDiff = new Vector3(0, isTop ? HiddenPositionDifference : -HiddenPositionDifference, 0);
            panel.HideImmediate(stopAnimation: true);
        }
    }

    public void SetVisible(bool visible, bool instant)
    {
        if (visible == IsVisible)
        {
            return;
        }
        IsVisible = visible;
        m_Root.SceneObject.SetActive(visible);
        if (visible && !instant)
        {
            m_Panel.HideImmediate(stopAnimation: true);
            m_TrayButtonPanel.HideImmediate(stopAnimation: true);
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
        m_HideButton.SceneObject.SetActive(Location is { AllowTrayToClose: true });
        UpdateLabel();
        AudioManager.Instance?.PlaySFX("Audio/SFX/QVKM_CP_TrayIN", volume: 1);
        m_Panel.Show(playSFX: true, canPause: true, useUnscaledTime: false);
        m_TrayButtonPanel.Hide(playSFX: false, canPause: true, useUnscaledTime: false);
        StartTimer();
    }

    /// <param name="hideTrayButton">Else the button comes that brings it back, if there is something to bring.</param>
    public void Hide(bool immediate, bool hideTrayButton, bool trayHasContent)
    {
        var wasOpen = IsTrayOpen;
        IsTrayOpen = false;
        _timeSpentInView?.Stop();
        if (wasOpen)
        {
            Guard.Raise(TrayClosed);
        }
        if (immediate)
        {
            m_Panel.HideImmediate(stopAnimation: true);
        }
        else if (wasOpen)
        {
            AudioManager.Instance?.PlaySFX("Audio/SFX/QVKM_CP_TrayOUT", volume: 1);
            m_Panel.Hide(playSFX: true, canPause: true, useUnscaledTime: false);
        }
        if (!hideTrayButton && trayHasContent)
        {
            m_TrayButtonPanel.Show(playSFX: false, canPause: true, useUnscaledTime: false);
        }
        else if (immediate)
        {
            m_TrayButtonPanel.HideImmediate(stopAnimation: true);
        }
        else
        {
            m_TrayButtonPanel.Hide(playSFX: false, canPause: true, useUnscaledTime: false);
        }
    }

    protected override void OnCreated()
    {
        _initialScale = m_Root.LocalScale;
        _inwards = m_Panel.Transform.LocalPosition.Y;
        m_TrayButton.ButtonFiredResponse += OnTrayButtonFired;
        m_HideButton.ButtonFiredResponse += OnHideButtonFired;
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
        m_Panel.AnimationDuration = m_TrayButtonPanel.AnimationDuration = configuration.TrayPopUpTime;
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
        m_Root.LocalScale = _initialScale * scale;
        Guard.Raise(TrayScaleChange, scale);
    }

    private void UpdateLabel()
    {
        if (!Alive(_config))
        {
            return;
        }
        var isRight = _config.AdTextPosition == eAdTextPosition.RIGHT;
        var place = isRight && Location is { AllowTrayToClose: true } ? m_AdTextWithButtonPosition : m_AdTextNoButtonPosition;
        m_AdvertisementText.Transform.LocalPosition = place with { X = isRight ? -place.X : place.X };
        m_AdvertisementText.DefaultText = _config.AdText;
        m_AdvertisementText.SetKey(_config.AdTextLocalizationKey);
        var (bounds, scale) = (m_AdvertisementText.GetComponent<WorldText>().Bounds, m_Root.LossyScale);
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
