using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The pup stands and waits. After a while it does something charming.</summary>
public class CharacterIdleState : CharacterState
{
    /// <summary>Handed along with everything that the pup plays while it waits.</summary>
    protected List<Action> m_ProgressionCallbacks = [];

    [Authored]
    protected bool _doInactivityAnimation;

    /// <summary>The name of an <see cref="Animation.eAnimationEvent"/>.</summary>
    [Authored]
    protected string _idleInactivityEvent = "NONE";

    [Authored]
    protected float _inactivityTime = 10;

    public void ToggleInactivityAnimation(bool isEnabled) => _doInactivityAnimation = isEnabled;
}
