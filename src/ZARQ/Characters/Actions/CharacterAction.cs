using System;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>A pup's reaction to a behaviour of a world object, where a change of state isn't enough.</summary>
public abstract class CharacterAction : SceneComponent, IDisposable
{
    public abstract bool CanTriggerAction(Character character, WorldObject worldObject);

    public abstract void TriggerAction(Character character);

    public virtual void UpdateAction(float deltaTime)
    {
    }

    public virtual void Dispose()
    {
    }
}
