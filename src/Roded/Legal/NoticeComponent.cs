using Roded.Flow;

namespace Roded.Legal;

/// <summary>Lets the notice for grown-ups come with the screen it stands on, while one is due.</summary>
public sealed class NoticeComponent : ViewComponent
{
    public override void OnViewOpened()
    {
        base.OnViewOpened();
        if (LegalRequirementsManager.Configuration is { } configuration && (configuration.UseNewPopup ? LegalRequirementsManager.ShouldShowUpdate() : LegalRequirementsManager.ShouldShowPopup()))
        {
            FlowManager.Existing?.TriggerAction("GO_TO_LEGAL");
        }
    }
}
