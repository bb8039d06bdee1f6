using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Touches;

namespace ZARQ.WorldObjects;

/// <summary>Lets a world object take touches or not.</summary>
public class ToggleTouchReceiverBehaviour : WorldObjectBehavior
{
    /// <summary>The object's own when there is none.</summary>
    [Authored]
    protected BaseTouchHandler _touchReceiver;

    [Authored]
    protected bool _triggerOnActivate;

    [Authored]
    protected bool _triggerOnDeactivate;

    [Authored]
    protected bool _setIsHandlingTouch;

    [Authored]
    protected bool _isHandlingTouch;
}
