using System.Collections.Generic;
using Roded.Patterns.Observer;
using Roded.Saving;

namespace Roded.Flow;

/// <summary>Sends what waits for the cloud whenever another screen is shown.</summary>
public sealed class CloudSyncListener : Observer
{
    public bool AllowPushCloudValues { get; set; }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        FlowManager.Existing?.RegisterObserver(this);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        FlowManager.Existing?.UnregisterObserver(this);
    }

    public override void OnNotify(ISubject subject, object argument)
    {
        base.OnNotify(subject, argument);
        if (AllowPushCloudValues && subject is FlowManager && argument is Dictionary<string, object> parameters && parameters.ContainsKey(ActionNode.FromParam))
        {
            SaveManager.Instance?.PushCloudValues();
        }
    }
}
