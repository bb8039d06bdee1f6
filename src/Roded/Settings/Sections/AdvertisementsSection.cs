using Engine.Objects;
using Roded.Advertising.Helpers;
using Roded.Flow;
using Roded.UI;

namespace Roded.Settings;

/// <summary>Switches advertisements, where there are any that may be switched.</summary>
public sealed class AdvertisementsSection : SettingsSection
{
    [Authored]
    private ZUIToggleSwitch _advertisementsToggle;

    protected override void OnCreated()
    {
        base.OnCreated();
        _advertisementsToggle.IsOn = UserPreferences.AreAdvertisementsEnabled();
    }

    protected override void RegisterDelegates()
    {
        base.RegisterDelegates();
        _advertisementsToggle.ValueChanged += UserPreferences.SetAdvertisementsEnabled;
    }

    protected override void UnregisterDelegates()
    {
        base.UnregisterDelegates();
        _advertisementsToggle.ValueChanged -= UserPreferences.SetAdvertisementsEnabled;
    }

    protected override bool IsSectionEnabled() => base.IsSectionEnabled() && AdvertisementHelper.CanToggleAdvertisement;
}

/// <summary>Brings the row back when the player returns to the settings, if there is something to switch by now.</summary>
public sealed class AdvertisementsSectionViewComponent : ViewComponent
{
    [Authored]
    private SceneObject _sectionContainer;

    public override void OnFocusGain()
    {
        base.OnFocusGain();
        if (Alive(_sectionContainer) && AdvertisementHelper.CanToggleAdvertisement)
        {
            _sectionContainer.SetActive(true);
        }
    }
}
