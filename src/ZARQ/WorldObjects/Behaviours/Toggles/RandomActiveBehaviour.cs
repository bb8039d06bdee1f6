using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Shows or hides one of several things.</summary>
public class RandomActiveBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected bool _setActive = true;

    [Authored]
    protected List<SceneObject> _randomGameObjects = [];

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        IfAlive(_randomGameObjects.GetRandomValue(null))?.SetActive(_setActive);
    }
}
