using Roded.Flow;
using Roded.UserData;

namespace Roded.Legal;

/// <summary>Lets the notice for grown-ups come with the screen it stands on, while one is due.</summary>
public sealed class NoticeComponent : ViewComponent
{
    public override void OnViewOpened()
    {
        base.OnViewOpened();
        ShowIfDue();
        Sharing.Changed += OnSharingChanged;
    }

    protected override void OnDestroyed()
    {
        Sharing.Changed -= OnSharingChanged;
        base.OnDestroyed();
    }

    // The game may learn only now which servers there are. A notice that is open already updates itself.
    private void OnSharingChanged()
    {
        if (Alive(CurrentView) && FlowManager.Existing?.CurrentView == CurrentView)
        {
            ShowIfDue();
        }
    }

    private static void ShowIfDue()
    {
        if (LegalRequirementsManager.Configuration is { } configuration && (configuration.UseNewPopup ? LegalRequirementsManager.ShouldShowUpdate() : LegalRequirementsManager.ShouldShowPopup()))
        {
            FlowManager.Existing?.TriggerAction("GO_TO_LEGAL");
        }
    }
}
