using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Tells the game that the object has fallen back by a stage, or has grown again.</summary>
public class RegressionGameEventBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected RegressionGameEvent.RegressionData _regressionData;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        _regressionData.WorldObject = CurrentWorldObject;
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        RegressionGameEvent.SendEvent(_regressionData);
    }
}
