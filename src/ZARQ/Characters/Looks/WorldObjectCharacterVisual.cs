using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>A thing of the town that rides along on a pup and does something on the pup's animation events.</summary>
public class WorldObjectCharacterVisual : DynamicCharacterVisual
{
    [Authored]
    protected WorldObject m_WorldObject;

    [Authored]
    protected List<AnimationEventToState> m_AnimationEventToStates = [];

    [Serializable]
    public sealed class AnimationEventToState
    {
        public string m_AnimationEvent;
        public bool m_EndCurrentState;
        public WorldObjectState m_StateToSet;
    }
}
