using System;
using System.Collections.Generic;
using Engine.Frame;
using Engine.Objects;
using Roded.Configurations;
using Roded.Patterns.Singleton;
using Roded.Saving;
using Roded.Settings;

namespace Roded.RodedNetwork.Drawer;

/// <summary>
/// The drawer of the title page in which the maker's other games lie. It is there only where the catalogue names some, and goes when the
/// player has moved on.
/// </summary>
public sealed class CrossPromoDrawer : SingletonComponent<CrossPromoDrawer>
{
    public const string LaunchCountKey = "CrossPromoLaunchCount";
    public const string GameLoopsCountKey = "CrossPromoGameLoopsCount";

    private CrossPromoController _crossPromoController;
    private CrossPromoUI _crossPromoUI;

    /// <summary>Raised once, when the content of the drawer is known.</summary>
    public static event Action<CrossPromoConfiguration> ConfigurationUpdated;

    public event Action TrayOpened { add => _crossPromoUI.TrayOpened += value; remove => _crossPromoUI.TrayOpened -= value; }

    public event Action TrayClosed { add => _crossPromoUI.TrayClosed += value; remove => _crossPromoUI.TrayClosed -= value; }

    /// <inheritdoc cref="CrossPromoController.CrossPromoClosed"/>
    public event Action<List<string>> CrossPromoControllerClosed { add => _crossPromoController.CrossPromoClosed += value; remove => _crossPromoController.CrossPromoClosed -= value; }

    /// <summary>Whether the content of the drawer is known.</summary>
    public static bool IsReady { get; private set; }

    /// <summary>Whether the drawer will be there in a moment, so that the title page should wait for it.</summary>
    public static bool IsStarting { get; internal set; }

    /// <summary>Null before <see cref="Load"/>.</summary>
    [AliveOrNull]
    public CrossPromoConfiguration Configuration { get; private set; }

    /// <summary>A grown-up has answered already, and isn't asked again before it goes.</summary>
    public bool SuppressExitGate { get; private set; }

    public string CurrentLocationName => IfAlive(_crossPromoController)?.CurrentLocationName ?? "";

    /// <summary>Null while it belongs to no screen.</summary>
    public CrossPromoLocation CurrentLocation => IfAlive(_crossPromoController)?.CurrentLocation;

    public bool IsActive => IfAlive(_crossPromoController)?.IsActive ?? false;

    public CrossPromoController.eState CurrentState => IfAlive(_crossPromoController)?.CurrentState ?? CrossPromoController.eState.HIDE_WITHOUT_TRAY_BUTTON;

    /// <inheritdoc cref="CrossPromoUI.TrayHeight"/>
    public float TrayHeight => IfAlive(_crossPromoUI)?.TrayHeight ?? 0;

    public bool IsVisible => IfAlive(_crossPromoUI)?.IsVisible ?? false;

    /// <summary>A round of the game is over, for places that count them.</summary>
    public static void GameLoopCompleted() => IncrementAndSaveCounter(GameLoopsCountKey);

    public void Load(CrossPromoController template)
    {
        _crossPromoController = Instantiate(template);
        _crossPromoController.Transform.SetParent(Transform);
        _crossPromoUI = _crossPromoController.GetComponent<CrossPromoUI>();
        _crossPromoController.Init(_crossPromoUI);
        if (!Alive(Configuration))
        {
            Configuration = DataAsset.Create<CrossPromoConfiguration>();
            Configuration.Updated += OnConfigurationUpdated;
            Configuration.Load();
        }
        IncrementAndSaveCounter(LaunchCountKey);
    }

    /// <param name="locationName">A place of the configuration.</param>
    public void Enable(string locationName)
    {
        if (!Configuration.Enabled || !UserPreferences.AreAdvertisementsEnabled() || ShouldSkipLocation(locationName) || !Alive(_crossPromoUI))
        {
            Disable();
        }
        else
        {
            _crossPromoController.Enable(locationName, Configuration);
        }
    }

    public void Disable()
    {
        SuppressExitGate = false;
        IfAlive(_crossPromoController)?.Disable();
    }

    public void SetVisible(bool visible, bool instant) => IfAlive(_crossPromoUI)?.SetVisible(visible, instant);

    /// <summary>New players pass the place by.</summary>
    public bool ShouldSkipLocation(string locationName)
        => Alive(Configuration) && Configuration.Locations.TryGetValue(locationName, out var location) && (SaveManager.Existing?.Load(LaunchCountKey, 1) ?? 1) < location.SkipUntilSessionCount;

    /// <summary>A grown-up has answered.</summary>
    public void ShouldSuppressExitGate() => SuppressExitGate = Configuration.SuppressExitGate;

    internal static int LoadCounter(string key) => SaveManager.Existing?.Load(key, 0) ?? 0;

    private static void IncrementAndSaveCounter(string key)
    {
        var count = LoadCounter(key);
        SaveManager.Existing?.Save(key, count < int.MaxValue - 1 ? count + 1 : 0, allowICloud: true);
    }

    private void OnConfigurationUpdated(DynamicConfiguration configuration)
    {
        Configuration.Updated -= OnConfigurationUpdated;
        IsReady = true;
        Guard.Raise(ConfigurationUpdated, Configuration);
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => (ConfigurationUpdated, IsReady, IsStarting) = (null, false, false);
}
