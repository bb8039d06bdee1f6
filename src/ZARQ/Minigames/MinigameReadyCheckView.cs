using Roded.Flow;
using ZARQ.Flow;

namespace ZARQ.Minigames;

/// <summary>The title of a minigame, which begins when this closes.</summary>
public class MinigameReadyCheckView : View
{
    public static class FlowParameters
    {
        public const string READY_CHECK_PARAMETER = "ReadyCheck";
    }

    /// <summary>At once, as if the play button had done all it does.</summary>
    public void CloseView() => FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.CLOSE, new() { [FlowParameters.READY_CHECK_PARAMETER] = true });
}
