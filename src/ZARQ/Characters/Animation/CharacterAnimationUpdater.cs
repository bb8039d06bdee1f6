using System;
using ZARQ.Animation;

namespace ZARQ.Characters.Animation;

/// <summary>Passes the state of a pup to its animator in each frame.</summary>
public abstract class CharacterAnimationUpdater : AnimationUpdater, IDisposable
{
    protected Character m_Character;

    public virtual void Initialize(Character character) => m_Character = character;

    public virtual void Dispose() => m_Character = null;

    public virtual void Reset()
    {
    }
}
