using System;
using Engine;
using Engine.Frame;
using Engine.Objects;
using Roded.Advertising.Helpers;
using Roded.AgeGates;
using Roded.Flow;
using Roded.Saving;
using Roded.UI.Views.Dialogs;
using static Roded.Advertising.Configurations.AdvertisementAdConfig;

namespace Roded.Advertising.Views;

/// <summary>Tells a grown-up of advertising before there is any, or asks for one, where the configuration wants it; then the game goes on.</summary>
public class AdvertisementWarningView : View
{
    public const string PASSED_AGEGATE_KEY = "PASSED_ADVERTISEMENT_AGEGATE";
    public const string BIRTHYEAR_SAVE_KEY = AdvertisementHelper.BirthYearSaveKey;

    private static Action s_onDidPassAdWarningView;

    [Authored]
    private string m_NextSceneActionKey = "GO_TO_MAIN_MENU";

    [Authored]
    private LoadMode m_SceneLoadingMode = LoadMode.Additive;

    [Authored]
    private string m_DialogMessageKey = "AGEGATE_DISABLE_ADS";

    private bool _hasLeft;

    /// <summary>The game goes on.</summary>
    public static event Action OnDidPassAdWarningView { add => Handlers.AddOnce(ref s_onDidPassAdWarningView, value); remove => s_onDidPassAdWarningView -= value; }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        var action = AdvertisementHelper.ShouldShowAdvertisementWarning() ? AdvertisementHelper.GetWarningViewAction : eWarningViewAction.NONE;
        switch (action)
        {
            case eWarningViewAction.MESSAGE_BOX or eWarningViewAction.MESSAGE_BOX_AGE_GATE:
                ShowAdvertisementMessageBox(action);
                break;
            case eWarningViewAction.AGE_GATE or eWarningViewAction.AGE_GATE_MESSAGE_BOX when AdvertisementHelper.IsAdvertisementMixedAudienceGateEnabledByCountry && !AdvertisementHelper.HasBirthYear:
                ShowAdvertisementAgeGate();
                break;
            case eWarningViewAction.AGE_GATE or eWarningViewAction.AGE_GATE_MESSAGE_BOX when AdvertisementHelper.IsUnderage:
                ShowAdvertisementMessageBox(eWarningViewAction.MESSAGE_BOX);
                break;
            default:
                TriggerNextSceneFlowAction();
                break;
        }
    }

    protected virtual void ShowAdvertisementMessageBox(eWarningViewAction viewAction)
    {
        var dialog = new DialogBuilder { IsLocalized = true, ConfirmButtonText = "CONFIRM_BUTTON_MSG", MessageText = m_DialogMessageKey, TextSizeOverride = 32 };
        dialog.Closed += () =>
        {
            if (viewAction == eWarningViewAction.MESSAGE_BOX_AGE_GATE && !AdvertisementHelper.HasBirthYear)
            {
                ShowAdvertisementAgeGate();
            }
            else
            {
                TriggerNextSceneFlowAction();
            }
        };
        dialog.Confirmed += TriggerCloseFlowAction;
        dialog.ShowDialog();
    }

    /// <summary>Goes on only once, even if several questions have ended.</summary>
    protected virtual void TriggerNextSceneFlowAction()
    {
        if (_hasLeft)
        {
            return;
        }
        _hasLeft = true;
        Guard.Raise(s_onDidPassAdWarningView);
        FlowManager.Existing?.TriggerAction(m_NextSceneActionKey, mode: m_SceneLoadingMode);
    }

    private static void TriggerCloseFlowAction() => FlowManager.Existing?.TriggerAction("CLOSE");

    private void ShowAdvertisementAgeGate()
    {
        var type = AdvertisementHelper.GetChallengeType;
        var gate = new AgeGateBuilder
        {
            ChallengeType = type,
            FlowAction = AdvertisementHelper.GetFlowAction,
            FullScreenCloseButtonEnabled = AdvertisementHelper.FullScreenCloseButtonEnabled,
            MaxAttempts = 1,
            SaveBirthYear = true,
            ShowResultMessage = false,
            ShowLeavingAgeGate = false,
            // The message has said it already.
            ShowTitle = type != AgeGateChallengeType.Age || !AdvertisementHelper.GetWarningViewAction.ToString().Contains(nameof(eWarningViewAction.MESSAGE_BOX), StringComparison.Ordinal),
        };
        gate.Closed += OnAgeGateClosed;
        gate.ShowAgeGate();
    }

    private void OnAgeGateClosed(AgeGateChallengeResult result)
    {
        if (result != AgeGateChallengeResult.Cancelled)
        {
            SaveManager.Existing?.Save(PASSED_AGEGATE_KEY, result == AgeGateChallengeResult.Success);
        }
        if (result == AgeGateChallengeResult.Success)
        {
            AgeGateSucceeded();
        }
        else if (AdvertisementHelper.ShouldExitOnAgeGateFailure)
        {
            App.Quit();
        }
        else
        {
            TriggerNextSceneFlowAction();
        }
    }

    private void AgeGateSucceeded()
    {
        if (AdvertisementHelper.ShouldShowMessageBoxAfterAgeGate && (!AdvertisementHelper.HasBirthYear || AdvertisementHelper.IsUnderage))
        {
            ShowAdvertisementMessageBox(eWarningViewAction.MESSAGE_BOX);
        }
        else
        {
            TriggerNextSceneFlowAction();
        }
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Forget() => s_onDidPassAdWarningView = null;
}
