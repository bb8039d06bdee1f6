using Engine.Objects;
using Roded.Types;

namespace ZARQ.WorldObjects;

/// <summary>Triggers something when objects on their paths pass a certain part of the way.</summary>
public class BezierRatioTriggerBehaviour : WorldObjectBehavior
{
    /// <summary>The tag of the path behaviour that triggers this one.</summary>
    [Authored, TypeSafeEnum(typeof(eWorldObjectTag))]
    private string _bezierBehaviorTag = "NONE";

    [Authored]
    private float _ratioToTrigger;

    [Authored]
    private WorldObjectBehavior _behaviorToTrigger;

    /// <summary>Before it is initialized.</summary>
    public float RatioToTrigger { get => _ratioToTrigger; set => _ratioToTrigger = value; }

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (Alive(_behaviorToTrigger))
        {
            var travellers = Tagged.Find<WorldObjectBezierBehaviour>(_bezierBehaviorTag, CurrentWorldObject);
            travellers.ForEach(one => one.RegisterRatioReachedTrigger(_ratioToTrigger, OnRatioReached));
            AtEnd(() => travellers.ForEach(one => IfAlive(one)?.UnregisterRatioReachedTrigger(_ratioToTrigger, OnRatioReached)));
        }
    }

    private void OnRatioReached()
    {
        if (IsOn)
        {
            IfAlive(_behaviorToTrigger)?.TriggerBehavior();
        }
    }
}
