using System.Collections.Generic;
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

    private List<WorldObjectBezierBehaviour> _bezierBehaviours = [];

    /// <summary>Before it is initialized.</summary>
    public float RatioToTrigger { get => _ratioToTrigger; set => _ratioToTrigger = value; }

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (Alive(_behaviorToTrigger))
        {
            _bezierBehaviours = Tagged.Find<WorldObjectBezierBehaviour>(_bezierBehaviorTag, CurrentWorldObject);
            _bezierBehaviours.ForEach(one => one.RegisterRatioReachedTrigger(_ratioToTrigger, OnRatioReached));
        }
    }

    public override void Dispose()
    {
        _bezierBehaviours.ForEach(one => IfAlive(one)?.UnregisterRatioReachedTrigger(_ratioToTrigger, OnRatioReached));
        _bezierBehaviours.Clear();
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_IsBehaviourActive = true;
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_IsBehaviourActive = false;
    }

    private void OnRatioReached()
    {
        if (m_IsBehaviourActive)
        {
            IfAlive(_behaviorToTrigger)?.TriggerBehavior();
        }
    }
}
