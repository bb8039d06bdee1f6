using Engine.Objects;
using ZARQ.Touches;

namespace ZARQ.WorldObjects;

/// <summary>Switches the touches of a world object on or off.</summary>
public class ToggleTouchReceiverBehaviour : SelfTriggeringBehavior
{
    /// <summary>The object's own when there is none.</summary>
    [Authored]
    protected BaseTouchHandler _touchReceiver;

    /// <summary>Must be on for the receiver to change.</summary>
    [Authored]
    protected bool _setIsHandlingTouch;

    [Authored]
    protected bool _isHandlingTouch;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (!Alive(_touchReceiver))
        {
            _touchReceiver = CurrentWorldObject?.WorldObjectTouchReceiver;
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (_setIsHandlingTouch)
        {
            IfAlive(_touchReceiver)?.SetIsHandlingTouch(_isHandlingTouch);
        }
    }
}
