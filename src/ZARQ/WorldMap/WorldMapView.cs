using Engine.Objects;
using Roded.Flow;
using ZARQ.Flow;
using ZARQ.UI;

namespace ZARQ.WorldMap;

/// <summary>The map over the town. Nobody has drawn it yet; this is how one leaves it.</summary>
public class WorldMapView : View
{
    [Authored]
    private EliteUIPanel m_CloseButtonPanel;

    /// <summary>Before the first choice there is no way back.</summary>
    public bool CloseButtonShown => Alive(m_CloseButtonPanel) && m_CloseButtonPanel.SceneObject.ActiveInHierarchy && m_CloseButtonPanel.IsShowing;

    public void OnWorldMapCloseButtonFired() => FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.CLOSE);
}
