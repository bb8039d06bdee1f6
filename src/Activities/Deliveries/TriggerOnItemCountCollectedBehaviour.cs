using System;
using Engine.Objects;
using ZARQ.PatternGeneration;

namespace ZARQ.WorldObjects;

/// <summary>Triggers something each time that a certain number of things with the same name have been collected.</summary>
public sealed class TriggerOnItemCountCollectedBehaviour : WorldObjectBehavior
{
    [Authored]
    private WorldObjectBehavior _toTrigger;

    /// <summary>Part of the names that count.</summary>
    [Authored]
    private string _collectedItemNamePrefix = "";

    [Authored]
    private int _collectedItemCountToTrigger = 15;

    [Authored]
    private bool _triggerOnItemCollectedCount = true;

    private int _collectedCount;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Hear<CollectableEvent>(OnCollected);
        _collectedCount = 0;
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        IfAlive(_toTrigger)?.TriggerBehavior();
    }

    private void OnCollected(CollectableEvent collected)
    {
        if (!Alive(collected.CollectableWorldObject) || !collected.CollectableWorldObject.SceneObject.Name.Contains(_collectedItemNamePrefix, StringComparison.Ordinal))
        {
            return;
        }
        _collectedCount++;
        if (_triggerOnItemCollectedCount && _collectedCount >= _collectedItemCountToTrigger)
        {
            _collectedCount = 0;
            TriggerBehavior();
        }
    }
}
