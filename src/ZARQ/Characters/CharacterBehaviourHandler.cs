using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>The reaction of a pup's form to one type of world object behaviour: a state to change to, or an action.</summary>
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
    /// <summary>One entry for each type.</summary>
    [Authored]
    private List<sBehaviourTypeToTransitionData> m_BehaviourTransitionMapping = [];

    private readonly Dictionary<eItemBehaviourType, sBehaviourTypeToTransitionData> m_BehaviourTransitionDictionnary = [];
    private Character m_Character;
    private WorldObject m_CurrentWorldObject;
    private WorldObjectBehavior m_CurrentBehaviour;

    [AliveOrNull]
    public WorldObject CurrentWorldObject => IfAlive(m_CurrentWorldObject);

    [AliveOrNull]
    public WorldObjectBehavior CurrentBehaviour => IfAlive(m_CurrentBehaviour);

    public eItemBehaviourType CurrentBehaviourType => CurrentBehaviour is { } behaviour ? behaviour.ItemBehaviourType : default;

    public void Initialize(Character character)
    {
        m_Character = character;
        foreach (var entry in m_BehaviourTransitionMapping)
        {
            m_BehaviourTransitionDictionnary.TryAdd(entry.m_Type, entry);
        }
    }

    public void UpdateBehaviourHandler(float deltaTime)
    {
        foreach (var entry in m_BehaviourTransitionMapping)
        {
            if (Alive(entry.m_CharacterAction))
            {
                Guard.Run(entry.m_CharacterAction, deltaTime, static (action, delta) => action.UpdateAction(delta));
            }
        }
    }

    public void Dispose()
    {
        m_Character = null;
        m_CurrentWorldObject = null;
        foreach (var entry in m_BehaviourTransitionMapping)
        {
            IfAlive(entry.m_CharacterAction)?.Dispose();
        }
        m_BehaviourTransitionMapping.Clear();
        m_BehaviourTransitionDictionnary.Clear();
    }

    /// <summary>Returns whether the pup has a reaction to one of the object's behaviours, even if it can't react at the moment.</summary>
    public bool ProcessBehaviours(WorldObject worldObject)
    {
        foreach (var behaviour in worldObject.GetActiveBehaviours())
        {
            if (Alive(behaviour) && m_BehaviourTransitionDictionnary.TryGetValue(behaviour.ItemBehaviourType, out var entry))
            {
                if (IsFreeFor(worldObject))
                {
                    Process(worldObject, behaviour, entry);
                }
                return true;
            }
        }
        return false;
    }

    public void ClearCurrentBehaviours() => (m_CurrentWorldObject, m_CurrentBehaviour) = (null, null);

    public void CopyBehaviour(CharacterBehaviourHandler other)
        => (m_CurrentWorldObject, m_CurrentBehaviour) = (other.m_CurrentWorldObject, other.m_CurrentBehaviour);

    // A pup that works at a thing, or is held by one, ignores all others. A pup that only reacts to a neighbour may be called away.
    private bool IsFreeFor(WorldObject worldObject)
    {
        if (m_Character.GetCharacterController<CharacterInteractionController>()?.CurrentWorldObject is { } work)
        {
            return worldObject.Transform.IsChildOf(work.Transform);
        }
        return m_Character.CurrentStateID != eCharacterStateID.MOVE_BY_OTHER || !m_Character.Carried.IsHeldElsewhere(worldObject.Transform);
    }

    private void Process(WorldObject worldObject, WorldObjectBehavior behaviour, in sBehaviourTypeToTransitionData entry)
    {
        if (IfAlive(entry.m_CharacterAction) is { } action)
        {
            if (action.CanTriggerAction(m_Character, worldObject))
            {
                (m_CurrentWorldObject, m_CurrentBehaviour) = (worldObject, behaviour);
                action.TriggerAction(m_Character);
            }
        }
        else if (m_Character.CharacterContext is { } context && context.CanTransitionToState(entry.m_StateToTransitionTo))
        {
            (m_CurrentWorldObject, m_CurrentBehaviour) = (worldObject, behaviour);
            context.SetState(entry.m_StateToTransitionTo);
        }
    }
}
