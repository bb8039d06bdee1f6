using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Changes what the pup does after one of its own states.</summary>
public class ChangeCharacterEndStateBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool _triggerOnActivate;

    [Authored]
    protected bool _triggerOnDeactivate;

    /// <summary>The ids of states of the pup.</summary>
    [Authored]
    protected string _characterState = "";

    [Authored]
    protected string _overrideNextState = "";
}
