using Roded.Advertising.Configurations;

namespace Roded.RodedNetwork.Hub;

/// <summary>"RodedNetworkHub": where the popup with the maker's other games comes by itself.</summary>
public sealed class RodedNetworkHubConfiguration : AdWrapperConfiguration
{
    public const string ConfigFileName = "RodedNetworkHub";

    public override string Key => ConfigFileName;
}
