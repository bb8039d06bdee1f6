using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>What a form does with a behaviour of a world object: go into a state, or, where there is one, start an action.</summary>
[Serializable]
public struct sBehaviourTypeToTransitionData
{
    public eItemBehaviourType m_Type;

    /// <summary>The name of an <see cref="eCharacterStateID"/>.</summary>
    public string m_StateToTransitionTo;

    public CharacterAction m_CharacterAction;
}

/// <summary>Lets a pup answer the world objects it is sent to, each kind of behaviour in its own way.</summary>
public class CharacterBehaviourHandler : SceneComponent, IDisposable
{
    /// <summary>Each kind once.</summary>
    [Authored]
    protected List<sBehaviourTypeToTransitionData> m_BehaviourTransitionMapping = [];

    [AliveOrNull]
    public WorldObject CurrentWorldObject => null;

    [AliveOrNull]
    public WorldObjectBehavior CurrentBehaviour => null;

    public eItemBehaviourType CurrentBehaviourType => default;

    public void Initialize(Character character)
    {
    }

    public void UpdateBehaviourHandler(float deltaTime)
    {
    }

    public void Dispose()
    {
    }

    /// <summary>Whether the pup knows what to do with the object; that it can't do it just now changes nothing.</summary>
    public bool ProcessBehaviours(WorldObject worldObject) => false;

    public void ClearCurrentBehaviours()
    {
    }

    public void CopyBehaviour(CharacterBehaviourHandler other)
    {
    }
}
