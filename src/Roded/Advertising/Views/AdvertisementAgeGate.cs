using Engine.Objects;
using Roded.Advertising.Helpers;
using Roded.AgeGates.Legacy.Views;
using Roded.Flow;
using Roded.Saving;

namespace Roded.Advertising.Views;

/// <summary>Asks once for a grown-up's year of birth before anything is advertised, and remembers the answer; then the game goes on.</summary>
public class AdvertisementAgeGate : BirthYearAgeGateView
{
    public const string PassedAdvertisementAgeGateKey = AdvertisementWarningView.PASSED_AGEGATE_KEY;

    [Authored]
    private SceneObject m_AgeGateObject;

    [Authored]
    private SceneObject m_MessageBox;

    private bool m_SkipAdCheck;

    protected virtual string NextViewKey() => "GO_TO_MAIN_MENU";

    protected override void OnCreated()
    {
        NumberOfFailsAllowed = 1;
        base.OnCreated();
        m_SkipAdCheck = !AdvertisementHelper.ShouldShowAdvertisementWarning() || SaveManager.Existing?.ContainsKey(PassedAdvertisementAgeGateKey) == true;
        IfAlive(m_MessageBox)?.SetActive(false);
        IfAlive(m_AgeGateObject)?.SetActive(!m_SkipAdCheck);
        UI.CloseButtonAction += OnCancelled;
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        if (m_SkipAdCheck && FlowManager.Existing is { IsBusy: false } flow && flow.CurrentView == this)
        {
            m_SkipAdCheck = false;
            flow.TriggerAction(NextViewKey());
        }
    }

    // A player who closes the gate is asked again the next time.
    protected override void OnCancelled() => m_SkipAdCheck = true;

    protected override void OnFailed() => Remember(hasPassed: false);

    protected override void OnSuccess() => Remember(hasPassed: true);

    private void Remember(bool hasPassed)
    {
        SaveManager.Existing?.Save(PassedAdvertisementAgeGateKey, hasPassed);
        m_SkipAdCheck = true;
    }
}
