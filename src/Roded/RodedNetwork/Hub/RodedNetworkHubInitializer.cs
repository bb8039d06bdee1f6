using Engine.Objects;
using Roded.Advertising.Services;
using Roded.Debugging;
using Roded.Initialization;

namespace Roded.RodedNetwork.Hub;

/// <summary>Adds the popup with the maker's other games to the advertising services.</summary>
public sealed class RodedNetworkHubInitializer : ModuleInitializer
{
    private const int PlaceOfLayer = 31;

    protected override void InitializeModule()
    {
        RodedNetworkHubWrapper.Load();
        CheckForHubLayer();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => AdWrapper.IsInitialized<RodedNetworkHubWrapper>();

    private static void CheckForHubLayer()
    {
        if (Layers.NumberOf(RodedNetworkHubAgeGate.HubLayer) != PlaceOfLayer)
        {
            Devorni.LogError($"\"{RodedNetworkHubAgeGate.HubLayer}\" can't be found at the correct position in your list of layers. Please add it at position {PlaceOfLayer}.");
        }
    }
}
