using System;
using Engine.Numbers;

namespace ZARQ.Characters;

/// <summary>The pup holds a stream of water on a target for as long as an activity wants it.</summary>
public class CharacterWaterCanonStreamState : CharacterState
{
    /// <summary>The cannon is out and water flows.</summary>
    public event Action OnDeployAnimationDone
    {
        add { }
        remove { }
    }

    /// <summary>The cannon is back in its place.</summary>
    public event Action OnCloseAnimationDone
    {
        add { }
        remove { }
    }

    public Vector3 TargetPosition => default;

    public void Shoot(Vector3 targetPosition)
    {
    }

    public void Stop()
    {
    }
}
