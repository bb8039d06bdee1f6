using System;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>One thing that a form of a pup can do or show: drive, lean, carry, sound. The form moves it on.</summary>
public abstract class BaseCharacterController : SceneComponent, IDisposable
{
    protected Character m_Character;

    [AliveOrNull]
    public Character Character => m_Character;

    public virtual void Initialize(Character character) => m_Character = character;

    public virtual void Dispose() => m_Character = null;

    public virtual void UpdateController(float deltaTime)
    {
    }

    public virtual void LateUpdateController(float deltaTime)
    {
    }

    public virtual void OnTouchTapped()
    {
    }

    /// <summary>This form takes over from another one of the pup, which is still as it was.</summary>
    public virtual void TryTransferRuntimeInfo(Character currentCharacter)
    {
    }
}
