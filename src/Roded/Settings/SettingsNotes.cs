/*
 * Small components that each adjust one piece of the settings screen when they are created and
 * don't depend on each other. Only ESRBTag goes on listening afterwards: it follows the
 * configuration's updates until it is destroyed.
 */
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Authentication;
using Roded.Configurations;
using Roded.Platforms;
using Roded.Services;

namespace Roded.Settings;

/// <summary>Says which version this is.</summary>
public sealed class SettingsVersionText : SceneComponent
{
    [Authored]
    private TextGraphic _text;

    protected override void OnCreated()
    {
        var application = CoreServices.Get<IApplicationService>();
        // Needs both values: version "1.2" with revision "345" gives "1.2 345", but if either is
        // blank the text is "dev".
        _text.Text = string.IsNullOrWhiteSpace(application?.Version) || string.IsNullOrWhiteSpace(application.Revision) ? "dev" : $"{application.Version} {application.Revision}";
    }
}

/// <summary>Keeps no distance from notches any more, and goes away.</summary>
public sealed class SettingsNotchDodger : SceneComponent
{
    protected override void OnCreated() => Destroy(this);
}

/// <summary>Shows the row with the rating board's sign, where the configuration wants it.</summary>
public sealed class ESRBTag : SceneComponent
{
    [Authored]
    private SceneObject _tag;

    protected override void OnCreated()
    {
        if (SettingsInitializer.Configuration is { } configuration)
        {
            configuration.Updated += OnConfigurationUpdated;
            // Updated tells only of later changes, so the present state is applied by hand.
            OnConfigurationUpdated(configuration);
        }
    }

    /// <summary>
    /// Otherwise the configuration would go on calling a destroyed component.
    /// </summary>
    protected override void OnDestroyed()
    {
        if (SettingsInitializer.Configuration is { } configuration)
        {
            configuration.Updated -= OnConfigurationUpdated;
        }
    }

    /// <summary>
    /// The argument may be just a part of the settings, so the flag is read from the current
    /// configuration.
    /// </summary>
    private void OnConfigurationUpdated(DynamicConfiguration updated)
    {
        if (Alive(_tag) && SettingsInitializer.Configuration is { } configuration)
        {
            _tag.SetActive(configuration.ShowESRB);
        }
    }
}

/// <summary>Tells our own test devices from everybody else's.</summary>
public sealed class InternalDeviceText : SceneComponent
{
    [Authored]
    private TextGraphic _text;

    protected override void OnCreated()
    {
        // A missing service counts as not authenticated, which hides the whole object.
        var isInternal = CoreServices.Get<IAuthenticationService>()?.IsAuthenticated == true;
        _text.Text = isInternal ? "This is an internal device" : "";
        SceneObject.SetActive(isInternal);
    }
}
