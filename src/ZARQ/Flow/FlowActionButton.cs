using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Flow;

namespace ZARQ.Flow;

/// <summary>A button that leads to another screen.</summary>
public sealed class FlowActionButton : SceneComponent
{
    [Authored]
    private string m_Action = "";

    protected override void OnCreated() => GetComponent<Button>().Clicked += () => FlowManager.Instance.TriggerAction(m_Action);
}
