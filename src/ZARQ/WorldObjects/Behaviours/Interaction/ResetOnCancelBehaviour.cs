using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Restores the pup and the object when an activity is given up.</summary>
public class ResetOnCancelBehaviour : WorldObjectBehavior
{
    [Serializable]
    public class sResetTimelineData
    {
        public TimelinePlayer m_Timeline;

        /// <summary>Seconds.</summary>
        public float m_ResetTime;
    }

    [Serializable]
    public class sResetAnimationData
    {
        public AnimationController m_AnimController;
        public string m_TriggerName = "";
    }

    [Authored]
    protected bool m_EndState;

    [Authored]
    protected List<sResetTimelineData> m_TimelinesToReset = [];

    [Authored]
    protected List<sResetAnimationData> m_AnimControllersToReset = [];

    [Authored]
    protected List<WorldObjectBehavior> m_ResetOnCancelListeners = [];

    [Authored]
    protected bool m_DisableShadows;

    [Authored]
    protected bool m_ResetCharacterAnchor = true;

    [Authored]
    protected bool m_SetCharacterStateOnReset;

    [Authored]
    protected eCharacterStateID m_CharacterStateOnReset = eCharacterStateID.IDLE;

    [Authored]
    protected bool m_EnableNavigationOnEnd;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        ResetCharacter();
        foreach (var reset in m_TimelinesToReset)
        {
            if (Alive(reset.m_Timeline))
            {
                reset.m_Timeline.Time = reset.m_ResetTime;
                reset.m_Timeline.Evaluate();
            }
        }
        foreach (var reset in m_AnimControllersToReset)
        {
            if (!string.IsNullOrEmpty(reset.m_TriggerName))
            {
                IfAlive(reset.m_AnimController)?.SetTrigger(reset.m_TriggerName);
            }
        }
        foreach (var listener in m_ResetOnCancelListeners)
        {
            IfAlive(listener)?.ResetOnCancel();
        }
        // Disposed along with the state's end, it couldn't be reached any more.
        var worldObject = CurrentWorldObject;
        if (m_EndState)
        {
            IfAlive(worldObject)?.ForceEndCurrentState();
        }
        if (m_DisableShadows)
        {
            IfAlive(worldObject)?.SetShadow(false);
        }
    }

    private void ResetCharacter()
    {
        if (Pup is not { } character)
        {
            return;
        }
        if (m_SetCharacterStateOnReset)
        {
            character.CharacterContext?.SetState(m_CharacterStateOnReset);
        }
        if (m_ResetCharacterAnchor)
        {
            character.Carried.PutDown(null);
        }
        if (m_EnableNavigationOnEnd)
        {
            character.GetCharacterController<NavigationController>()?.RestartNavAgent();
        }
    }
}
