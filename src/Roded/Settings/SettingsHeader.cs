/*
 * Fills in the header from three independent sources: the style gives the colours, the
 * configuration gives the home button its flow action, and the display's orientation picks the
 * title. They may arrive in any order, and each skips the parts that aren't there.
 */
using Engine.Objects;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Services;
using Roded.UI;
using Roded.UI.Styles;

namespace Roded.Settings;

/// <summary>The title of the settings, and the way back.</summary>
public sealed class SettingsHeader : SceneComponent, ISettingsConfigurable, IZUIStylable
{
    [Authored]
    private ZUIImage _background;

    [Authored]
    private ZUIText _titleText;

    [Authored]
    private string _landscapeLocalizationKey = "SETTINGS_TITLE_LABEL";

    [Authored]
    private string _portraitLocalizationKey = "SETTINGS_TITLE_LABEL_PORTRAIT";

    [Authored]
    private FlowButtonEffect _homeButtonFlowEffect;

    public ZUIStyleResource Style
    {
        set
        {
            if (!Alive(value))
            {
                return;
            }
            if (Alive(_background))
            {
                _background.Color = value.NeutralColor;
            }
            if (Alive(_titleText))
            {
                _titleText.Color = value.PrimaryColor;
            }
        }
    }

    public SettingsConfiguration Configuration
    {
        set
        {
            if (Alive(value) && Alive(_homeButtonFlowEffect))
            {
                _homeButtonFlowEffect.Action = value.HomeButtonFlowAction;
            }
        }
    }

    /// <summary>
    /// The orientation is read once, so turning the device later doesn't change the title. Without
    /// a hardware service or display the landscape key is used, and an empty key leaves the title
    /// as authored.
    /// </summary>
    protected override void OnCreated()
    {
        var isPortrait = CoreServices.Get<IHardwareService>()?.GetDevice<IDisplay>() is { IsPortrait: true };
        var key = isPortrait ? _portraitLocalizationKey : _landscapeLocalizationKey;
        if (Alive(_titleText) && !string.IsNullOrEmpty(key))
        {
            _titleText.LocalizationKey = key;
        }
    }
}
