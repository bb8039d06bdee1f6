using System;
using Engine.Objects;

namespace ZARQ.Services;

/// <summary>A part of the game's logic: reached through <see cref="Locator"/>, and moved on by its handler in every frame.</summary>
public interface IService : IDisposable
{
    eServiceInitializationPriority InitializationPriority { get; }

    // Every service has the same name in all three orders.
    eServiceUpdatePriority UpdatePriority => InitializationPriority.In<eServiceUpdatePriority>();

    eServiceCleanUpPriority CleanUpPriority => InitializationPriority.In<eServiceCleanUpPriority>();

    /// <summary>The service isn't updated while the game is paused.</summary>
    bool IsHandlingPauseManager => true;

    void Initialize()
    {
    }

    void UpdateService(float deltaTime)
    {
    }

    void LateUpdateService(float deltaTime)
    {
    }
}

/// <summary>A service that must get ready before the game may begin.</summary>
public interface IGameSetup
{
    bool IsReady();

    event Action<IGameSetup> OnReady;

    void SetupGame()
    {
    }
}

/// <summary>A service that stands in a scene.</summary>
public abstract class SerializedService : SceneComponent, IService
{
    public abstract eServiceInitializationPriority InitializationPriority { get; }

    public virtual eServiceUpdatePriority UpdatePriority => InitializationPriority.In<eServiceUpdatePriority>();

    public virtual eServiceCleanUpPriority CleanUpPriority => InitializationPriority.In<eServiceCleanUpPriority>();

    public virtual bool IsHandlingPauseManager => true;

    public virtual void Initialize()
    {
    }

    public virtual void UpdateService(float deltaTime)
    {
    }

    public virtual void LateUpdateService(float deltaTime)
    {
    }

    public virtual void Dispose()
    {
    }
}
