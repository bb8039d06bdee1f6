using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Triggers other behaviours along with the taps.</summary>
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

    public void OnTap(float tapCount)
    {
    }

    public void UpdateRatio(float ratio)
    {
    }

    public void OnStart()
    {
    }

    public void OnComplete()
    {
    }
}
