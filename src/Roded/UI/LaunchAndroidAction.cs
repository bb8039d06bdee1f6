using Roded.Flow;
using Roded.Initialization;

namespace Roded.UI;

/// <summary>Lets the back button ask before it ends the game.</summary>
public sealed class LaunchAndroidAction : ScriptableAction
{
    public override void Invoke() => FlowManager.Existing?.AppQuitConfirmationDialog = new AppQuitConfirmationDialog();
}
