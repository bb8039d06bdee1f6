using System;
using Engine.Content;
using Engine.Objects;
using Roded.Patterns;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A part of a world object that works in all its states. Overrides of its methods have to call the base.</summary>
[Part]
public abstract class WorldObjectBaseController : SceneComponent, ICharacterNotification, IDisposable
{
    protected WorldObject _worldObject;

    private Loans m_Begun;
    private Countdowns m_Countdowns;

    [AliveOrNull]
    public WorldObject WorldObject => _worldObject;

    /// <inheritdoc cref="WorldObjectContext.Pup"/>
    [AliveOrNull]
    protected Character Pup
        => IfAlive(_worldObject)?.Context is { } context ? context.Pup : Locator.Get<CharacterService>()?.CurrentCharacter;

    public bool IsInitialized => Alive(_worldObject);

    /// <summary>For those that want a turn in each frame only with some of their settings. Asked once, after all are initialized.</summary>
    protected internal virtual bool NeedsUpdates => true;

    public virtual void OnCurrentCharacterChanged(Character newCharacter)
    {
    }

    /// <summary>Before the object's states are set up.</summary>
    public virtual void Initialize(WorldObject worldObject)
    {
        _worldObject = worldObject;
        if (!Alive(worldObject))
        {
            return;
        }
        worldObject.RegisterNotificationReceiver(this);
        if (worldObject.Context is { } context)
        {
            context.OnNewStateBegin += OnNewStateBegin;
        }
    }

    /// <summary>After the object's states are gone.</summary>
    public virtual void Dispose()
    {
        m_Begun?.UndoAll();
        m_Countdowns?.Stop();
        IfAlive(_worldObject)?.UnregisterNotificationReceiver(this);
        IfAlive(_worldObject)?.Context?.OnNewStateBegin -= OnNewStateBegin;
        _worldObject = null;
    }

    /// <summary>After the behaviours of the current state.</summary>
    public virtual void UpdateController(float deltaTime)
    {
    }

    /// <summary>After the late turn of the behaviours, also while the object itself is switched off.</summary>
    public virtual void LateUpdateController(float deltaTime)
    {
    }

    internal bool HasCountdowns => m_Countdowns is not null;

    /// <summary>Its turn in a frame.</summary>
    internal void Update(float deltaTime)
    {
        m_Countdowns?.Update(deltaTime);
        UpdateController(deltaTime);
    }

    /// <summary>Undoes something that was begun, when the object goes.</summary>
    protected void AtEnd(Action undo) => (m_Begun ??= new Loans(this)).AtEnd(undo);

    /// <summary>Hears of it until the object goes.</summary>
    protected void Hear<T>(Action<T> answer) where T : BaseGameEvent => GameEventDispatcher.AddEventHandler(answer, m_Begun ??= new Loans(this));

    /// <summary>For the constructor: whenever the countdown is started, it goes on by itself.</summary>
    protected void Run(ManualUpdateTimer timer, Action done = null) => (m_Countdowns ??= new Countdowns()).Add(timer, done);

    public virtual void OnObjectVisible()
    {
    }

    public virtual void OnObjectHidden()
    {
    }

    public virtual void OnNewStateBegin(WorldObjectContext context)
    {
        if (context.CurrentWorldObjectState?.StateId is { Length: > 0 } state)
        {
            OnStateBegin(state);
        }
    }

    /// <summary>Called with the name of the new state, which can be empty.</summary>
    protected virtual void OnStateBegin(string state)
    {
    }
}
