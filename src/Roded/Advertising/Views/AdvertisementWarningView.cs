using System;
using Engine;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.Advertising.Helpers;
using Roded.AgeGates;
using Roded.Flow;
using Roded.Saving;
using Roded.UI.Views.Dialogs;

namespace Roded.Advertising.Views;

/// <summary>Tells a grown-up of advertising before there is any, or asks for one, where the configuration wants it; then the game goes on.</summary>
public sealed class AdvertisementWarningView : View
{
    public const string PASSED_AGEGATE_KEY = "PASSED_ADVERTISEMENT_AGEGATE";

    [Authored]
    private string m_NextSceneActionKey = "GO_TO_MAIN_MENU";

    [Authored]
    private string m_DialogMessageKey = "AGEGATE_DISABLE_ADS";

    private bool _hasLeft;

    /// <summary>The game goes on.</summary>
    public static event Action OnDidPassAdWarningView;

    private static AdvertisementAdConfig.eWarningViewAction Action => AdvertisementHelper.Configuration.WarningViewAction;

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        if (!AdvertisementHelper.ShouldShowAdvertisementWarning())
        {
            Leave();
            return;
        }
        switch (Action)
        {
            case AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX or AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX_AGE_GATE:
                ShowAdvertisementMessageBox(Action);
                break;
            case AdvertisementAdConfig.eWarningViewAction.AGE_GATE or AdvertisementAdConfig.eWarningViewAction.AGE_GATE_MESSAGE_BOX:
                if (AdvertisementHelper.IsAdvertisementMixedAudienceGateEnabledByCountry && !AdvertisementHelper.HasBirthYear)
                {
                    ShowAdvertisementAgeGate();
                }
                else if (AdvertisementHelper.IsUnderage)
                {
                    ShowAdvertisementMessageBox(AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX);
                }
                else
                {
                    Leave();
                }
                break;
            default:
                Leave();
                break;
        }
    }

    private void ShowAdvertisementMessageBox(AdvertisementAdConfig.eWarningViewAction action)
    {
        var dialog = new DialogBuilder { IsLocalized = true, ConfirmButtonText = "CONFIRM_BUTTON_MSG", MessageText = m_DialogMessageKey, TextSizeOverride = 32 };
        dialog.Closed += () =>
        {
            if (action == AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX_AGE_GATE && !AdvertisementHelper.HasBirthYear)
            {
                ShowAdvertisementAgeGate();
            }
            else
            {
                Leave();
            }
        };
        dialog.Confirmed += static () => FlowManager.Existing?.TriggerAction("CLOSE");
        dialog.ShowDialog();
    }

    private void ShowAdvertisementAgeGate()
    {
        var gate = new AgeGateBuilder { ChallengeType = AdvertisementHelper.Configuration.ChallengeType, FlowAction = AdvertisementHelper.GetFlowAction, SaveBirthYear = true, ShowLeavingAgeGate = false };
        gate.Closed += result =>
        {
            if (result != AgeGateChallengeResult.Cancelled)
            {
                SaveManager.Existing?.Save(PASSED_AGEGATE_KEY, result == AgeGateChallengeResult.Success);
            }
            if (result != AgeGateChallengeResult.Success && AdvertisementHelper.Configuration.ExitOnAdvertisementAgeGateFail)
            {
                App.Quit();
            }
            else if (result == AgeGateChallengeResult.Success && Action == AdvertisementAdConfig.eWarningViewAction.AGE_GATE_MESSAGE_BOX && AdvertisementHelper.IsUnderage)
            {
                ShowAdvertisementMessageBox(AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX);
            }
            else
            {
                Leave();
            }
        };
        gate.ShowAgeGate();
    }

    private void Leave()
    {
        if (_hasLeft)
        {
            return;
        }
        _hasLeft = true;
        Guard.Raise(OnDidPassAdWarningView);
        FlowManager.Existing?.TriggerAction(m_NextSceneActionKey);
    }
}
