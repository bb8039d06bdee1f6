using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Tells the game that the object fell back a step, or came on again.</summary>
public class RegressionGameEventBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool _triggerOnActivate;

    [Authored]
    protected RegressionGameEvent.RegressionData _regressionData;
}
