using Roded.Advertising.Configurations;
using Roded.Advertising.Services;
using Engine.Objects;

namespace Roded.RodedNetwork.Hub;

/// <summary>Lets the popup with the maker's other games take part in advertising.</summary>
public sealed class RodedNetworkHubWrapper : AdWrapper
{
    public const string MODULE_KEY = "CROSSPROMO";

    /// <summary>What opened the popup that is there.</summary>
    public enum eHubTrigger
    {
        NONE = 0,
        AUTOMATIC = 1,
        HUB_BUTTON_TAPPED = 2,
    }

    public static eHubTrigger HubTrigger { get; set; }

    public static void Load() => RegisterService<RodedNetworkHubWrapper>(MODULE_KEY);

    protected override void CreateInstance()
    {
    }

    protected override AdWrapperConfiguration GetWrapperConfiguration() => DataAsset.Create<RodedNetworkHubConfiguration>();
}
