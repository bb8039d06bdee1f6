using ZARQ.UI;

namespace ZARQ.Utilities;

/// <summary>Leaves an activity as its own button does.</summary>
public sealed class CancelInteractionAction : BackButtonAction
{
    public override bool CanTriggerAction() => FindHandler(eUIHandlerType.CANCEL) is { IsShowing: true };

    public override void TriggerAction() => FindHandler(eUIHandlerType.CANCEL)?.UIButton?.OnButtonFire();
}
