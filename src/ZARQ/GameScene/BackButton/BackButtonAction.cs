using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Flow;
using Roded.Touches;
using Roded.UI;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.UI;
using UIService = ZARQ.Services.UIService;

namespace ZARQ.Utilities;

/// <summary>An answer to the back key that can ask whether to stop playing.</summary>
public abstract class BackButtonAction : AndroidBackButtonAction
{
    public const string ExitSandboxDialogTag = "ExitSandbowDialog";

    private const float ExitDelay = 0.5f;

    private bool _isAskedAgain;

    [AliveOrNull]
    protected static View CurrentView => FlowManager.Existing?.CurrentView;

    public override void Initialize(Dictionary<string, object> parameters)
    {
    }

    public override void Dispose()
    {
    }

    protected virtual void ShowExitPrompt()
    {
        var question = AppQuitConfirmationDialog.CreateQuestion();
        question.FlowParameters[ExitSandboxDialogTag] = ExitSandboxDialogTag;
        question.Confirmed += SendAppToBackground;
        question.Cancelled += Close;
        question.Closed += () =>
        {
            if (!_isAskedAgain)
            {
                OnClosed();
            }
        };
        question.ShowDialog();
    }

    /// <summary>Called after the screen has closed without another question.</summary>
    protected virtual void OnClosed()
    {
    }

    protected static void Close() => FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.CLOSE);

    [AliveOrNull]
    protected static UIHandler FindHandler(eUIHandlerType type) => Locator.Get<UIService>()?.GetUIHandler(type);

    private void SendAppToBackground()
    {
        _isAskedAgain = true;
        Close();
        var exit = Tweens.Call(ExitDelay, ExitApp).InRealTime();
        TouchManager.Existing?.TouchesOff.TakeWhile(this, () => !exit.IsDone);
    }

    private void ExitApp()
    {
        _isAskedAgain = false;
        TouchManager.Existing?.TouchesOff.GiveBack(this);
        ZARQFlowManager.ExitToHomeScreen(OnClosed);
    }
}
