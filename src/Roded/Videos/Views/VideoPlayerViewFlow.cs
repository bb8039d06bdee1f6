/*
 * Passes an action with its parameters on to the flow manager. A null or empty key ends in a
 * warning, and without a manager nothing happens.
 */
using System.Collections.Generic;
using Roded.Debugging;
using Roded.Flow;

namespace Roded.Videos.Views;

public static class VideoPlayerViewFlow
{
    public const string DebugTag = "Videos";

    public static void TriggerAction(string actionKey, Dictionary<string, object> parameters)
    {
        if (string.IsNullOrEmpty(actionKey))
        {
            Devorni.LogWarningFormat(DebugTag, "[{0}] Flow action key is null or empty.", DebugTag);
            return;
        }
        FlowManager.Existing?.TriggerAction(actionKey, parameters);
    }
}
