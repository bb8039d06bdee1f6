using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Advertising.Debugging;

namespace Roded.RodedNetwork.Apps;

/// <summary>A developers' menu of the network of games: it begins closed, and leads to the advertising console.</summary>
public sealed class VNWDebug : SceneComponent
{
    [Authored, Needed]
    private SceneObject m_DebugMenu;

    [Authored, Needed]
    private Button m_ToggleAdvertisementHelperConsole;

    protected override void OnCreated()
    {
        m_DebugMenu.SetActive(false);
        m_ToggleAdvertisementHelperConsole.Clicked += static () => AdvertisementConsole.SetToggleButtonVisibility(true);
    }
}

/// <summary>Marks the buttons beside it that are about values in the cloud.</summary>
public sealed class VNCloudStorageDebugButtons : SceneComponent;
