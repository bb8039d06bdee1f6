using Engine;
using Engine.Motion;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Flow;
using Roded.Initialization;

namespace ZARQ.Flow;

/// <summary>Asks before the back button leaves the game.</summary>
public sealed class AppQuitConfirmationDialog : IConfirmationDialog
{
    private const string Id = "AppQuitConfirmationDialog";

    public void Show() => FlowManager.Instance.TriggerAction("GO_TO_QUIT_QUESTION");

    /// <summary>Time enough for the question to go away.</summary>
    public static void SuspendProcessAfterDelay()
    {
        TriggerCloseAction();
        Tweens.Call(0.5f, App.SendToBackground).InRealTime().WithId(Id);
    }

    public static void TriggerCloseAction()
    {
        Tweens.Kill(Id);
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.TriggerAction(FlowConstants.FlowActions.CLOSE);
        }
    }
}

/// <summary>The question itself: a door to leave by, and a paw to stay.</summary>
public sealed class QuitQuestionView : View
{
    [Authored]
    private Button m_Leave;

    [Authored]
    private Button m_Stay;

    protected override void OnCreated()
    {
        base.OnCreated();
        m_Leave.Clicked += AppQuitConfirmationDialog.SuspendProcessAfterDelay;
        m_Stay.Clicked += AppQuitConfirmationDialog.TriggerCloseAction;
    }
}

/// <summary>Lets the back button ask before it ends the game.</summary>
public sealed class LaunchAndroidAction : ScriptableAction
{
    public override void Invoke()
    {
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.AppQuitConfirmationDialog = new AppQuitConfirmationDialog();
        }
    }
}
