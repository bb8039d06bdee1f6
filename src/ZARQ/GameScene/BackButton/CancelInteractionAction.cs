using Roded.UI.Views.Dialogs;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.Utilities;

/// <summary>Leaves an activity as its own button does, unless a question lies over it: that is answered first.</summary>
public sealed class CancelInteractionAction : BackButtonAction
{
    public override bool CanTriggerAction()
        => CurrentView is not DialogPromptView && Locator.Get<UIService>() is not { IsCovered: true } && FindHandler(eUIHandlerType.CANCEL) is { IsShowing: true };

    public override void TriggerAction() => FindHandler(eUIHandlerType.CANCEL)?.UIButton?.OnButtonFire();
}
