using Engine.Objects;
using Roded.Flow;

namespace Roded.UI.Components;

/// <summary>Leads to another screen.</summary>
public class ActionUIButton : UIButton
{
    [Authored]
    private LoadMode _sceneMode = LoadMode.Additive;

    public override void OnButtonFire()
    {
        base.OnButtonFire();
        if (!string.IsNullOrEmpty(ActionKey))
        {
            FlowManager.Existing?.TriggerAction(ActionKey, null, null, _sceneMode);
        }
    }
}
