using System;
using Engine.Objects;
using Roded.Patterns;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>One thing that a form of a pup can do or show: drive, lean, carry, sound. The form moves it on.</summary>
public abstract class BaseCharacterController : SceneComponent, IDisposable
{
    protected Character m_Character;

    private Loans m_Begun;
    private Countdowns m_Countdowns;

    [AliveOrNull]
    public Character Character => m_Character;

    public virtual void Initialize(Character character) => m_Character = character;

    /// <summary>The pup goes.</summary>
    public virtual void Dispose()
    {
        m_Begun?.UndoAll();
        m_Countdowns?.Stop();
        m_Character = null;
    }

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

    /// <summary>Its turn in a frame.</summary>
    internal void Update(float deltaTime)
    {
        m_Countdowns?.Update(deltaTime);
        UpdateController(deltaTime);
    }

    /// <summary>Undoes something that was begun, when the pup goes.</summary>
    protected void AtEnd(Action undo) => (m_Begun ??= new Loans(this)).AtEnd(undo);

    /// <summary>For the constructor: whenever the countdown is started, it goes on by itself.</summary>
    protected void Run(ManualUpdateTimer timer, Action done = null) => (m_Countdowns ??= new Countdowns()).Add(timer, done);
}
