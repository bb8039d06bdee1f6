using System.Collections.Generic;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.WorldObjects;

/// <summary>Makes objects on their paths faster or slower, until they begin anew.</summary>
public class ChangeBezierBehaviour : WorldObjectBehavior
{
    [Authored]
    private List<WorldObjectBezierBehaviour> _bezierBehaviours = [];

    /// <summary>Changes all behaviours with this tag instead of those in the list.</summary>
    [Authored, TypeSafeEnum(typeof(eWorldObjectTag))]
    private string _bezierBehaviourTag = "NONE";

    [Authored]
    private bool _changeSpeedMultiplier;

    [Authored]
    private float _speedMultiplier = 1;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (_bezierBehaviourTag != "NONE")
        {
            _bezierBehaviours = Tagged.Find<WorldObjectBezierBehaviour>(_bezierBehaviourTag);
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (_changeSpeedMultiplier)
        {
            _bezierBehaviours.ForEach(one => IfAlive(one)?.SpeedMultiplier = _speedMultiplier);
        }
    }
}
