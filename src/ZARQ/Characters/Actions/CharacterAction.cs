using System;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>What a pup does with a world object when that is more than going into a state.</summary>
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
