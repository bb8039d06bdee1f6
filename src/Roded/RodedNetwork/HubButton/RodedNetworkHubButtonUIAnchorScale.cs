using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;

namespace Roded.RodedNetwork.HubButton;

public enum eScreenPosition
{
    TOP_LEFT = 0,
    TOP_RIGHT = 1,
    BOTTOM_RIGHT = 2,
    BOTTOM_LEFT = 3,
    RIGHT_EDGE = 4,
    LEFT_EDGE = 5,
    TOP_EDGE = 6,
    BOTTOM_EDGE = 7,
}

/// <summary>Moves the button inwards from a corner or an edge by half its size, so that all of it is seen.</summary>
public sealed class RodedNetworkHubButtonUIAnchorScale : SceneComponent
{
    [Authored]
    private eScreenPosition m_ScreenPosition = eScreenPosition.BOTTOM_LEFT;

    /// <summary>The object at the corner or edge of the screen.</summary>
    [Authored]
    private Transform m_RodedNetworkHubButtonContainer;

    /// <summary>The object whose scale sets the size.</summary>
    [Authored]
    private Transform m_RodedNetworkHubButtonTransform;

    protected override void OnCreated()
    {
        if (!Alive(m_RodedNetworkHubButtonContainer) || !Alive(m_RodedNetworkHubButtonTransform))
        {
            Devorni.LogError("RodedNetworkHubButton button and/or the container have not been set. Check the prefab and make sure they're set in the Editor.");
            return;
        }
        var inwards = m_ScreenPosition switch
        {
            eScreenPosition.TOP_LEFT => new Vector3(1, -1, 0),
            eScreenPosition.TOP_RIGHT => new Vector3(-1, -1, 0),
            eScreenPosition.BOTTOM_RIGHT => new Vector3(-1, 1, 0),
            eScreenPosition.BOTTOM_LEFT => new Vector3(1, 1, 0),
            eScreenPosition.RIGHT_EDGE => new Vector3(-1, 0, 0),
            eScreenPosition.LEFT_EDGE => new Vector3(1, 0, 0),
            eScreenPosition.TOP_EDGE => new Vector3(0, -1, 0),
            _ => new Vector3(0, 1, 0),
        };
        m_RodedNetworkHubButtonContainer.LocalPosition = Vector3.Scale(inwards, m_RodedNetworkHubButtonTransform.LocalScale / 2) with { Z = m_RodedNetworkHubButtonTransform.Position.Z };
    }
}
