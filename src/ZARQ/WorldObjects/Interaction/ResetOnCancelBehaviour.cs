/*
 * Holds what to put back when an activity is cancelled: timelines, animation controllers, and the
 * anchor and state of the character. Flags choose which of the character's parts take part.
 */
using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Puts the pup and the object back to how they were before an activity that was given up.</summary>
public class ResetOnCancelBehaviour : WorldObjectBehavior
{
    /// <summary>
    /// Gives a timeline its own reset time, so timelines in one list can go back to different
    /// moments.
    /// </summary>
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
        /// <summary>
        /// Refers to the trigger by name, so renaming it in the animation controller means changing
        /// it here too.
        /// </summary>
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

    /// <summary>
    /// A flag of its own, because IDLE is a real state and can't also mean leaving the character's
    /// state alone.
    /// </summary>
    [Authored]
    protected bool m_SetCharacterStateOnReset;

    [Authored]
    protected eCharacterStateID m_CharacterStateOnReset = eCharacterStateID.IDLE;

    [Authored]
    protected bool m_EnableNavigationOnEnd;
}
