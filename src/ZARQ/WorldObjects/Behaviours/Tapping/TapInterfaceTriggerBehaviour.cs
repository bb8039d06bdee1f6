using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Triggers other behaviours with the taps.</summary>
public class TapInterfaceTriggerBehaviour : WorldObjectBehavior, TapActivityBehaviour.ITapActivity
{
    [Authored]
    protected List<WorldObjectBehavior> _behavioursToTrigger = [];

    [Authored]
    protected bool _triggerOnTap = true;

    [Authored]
    protected bool _triggerOnRatioUpdate;

    [Authored]
    protected bool _triggerOnStart;

    [Authored]
    protected bool _triggerOnComplete;

    public void OnTap(float tapCount) => TriggerAllIf(_triggerOnTap);

    public void UpdateRatio(float ratio) => TriggerAllIf(_triggerOnRatioUpdate);

    public void OnStart() => TriggerAllIf(_triggerOnStart);

    public void OnComplete() => TriggerAllIf(_triggerOnComplete);

    private void TriggerAllIf(bool isWanted)
    {
        if (isWanted)
        {
            TriggerAll(_behavioursToTrigger);
        }
    }
}
