using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Characters.Animation;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>A thing of the town that rides along on a pup and does something on the pup's animation events.</summary>
public sealed class WorldObjectCharacterVisual : DynamicCharacterVisual
{
    /// <summary>Null for the world object on the same scene object.</summary>
    [Authored]
    private WorldObject m_WorldObject;

    [Authored]
    private List<AnimationEventToState> m_AnimationEventToStates = [];

    public override void Initialize(CharacterAnimationController characterAnimationController)
    {
        base.Initialize(characterAnimationController);
        if (!Alive(m_WorldObject))
        {
            m_WorldObject = GetComponent<WorldObject>();
        }
        if (!Alive(m_WorldObject))
        {
            Devorni.LogError($"No world object attached on {SceneObject.Name}, please add world object or use regular DynamicCharacterVisual", this);
            return;
        }
        if (!m_WorldObject.IsInitialized)
        {
            m_WorldObject.TryInitialize();
        }
        m_AnimationEventToStates.ForEach(known => Listen(known.m_AnimationEvent));
    }

    public override void Dispose()
    {
        m_AnimationEventToStates.ForEach(known => StopListening(known.m_AnimationEvent));
        IfAlive(m_WorldObject)?.Dispose();
        m_WorldObject = null;
        base.Dispose();
    }

    protected override void OnAnimationEvent(eAnimationEvent animationEvent, Action onStateEnded, Action[] progressionCallbacks)
    {
        base.OnAnimationEvent(animationEvent, onStateEnded, progressionCallbacks);
        if (!Alive(m_WorldObject) || m_AnimationEventToStates.Find(known => known.m_AnimationEvent == animationEvent.Value) is not { } found)
        {
            return;
        }
        if (found.m_EndCurrentState)
        {
            m_WorldObject.ForceEndCurrentState();
        }
        else
        {
            m_WorldObject.Context.SetState(found.m_StateToSet);
        }
    }

    [Serializable]
    public sealed class AnimationEventToState
    {
        public string m_AnimationEvent;
        public bool m_EndCurrentState;
        public WorldObjectState m_StateToSet;
    }
}
