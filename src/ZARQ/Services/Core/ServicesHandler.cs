using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Debugging;
using Roded.Pausing;
using ZARQ.Flow;
using ZARQ.Hardware;
using ZARQ.Racing;

namespace ZARQ.Services;

/// <summary>
/// Brings up the services of a scene, or of the whole game, moves them on and takes them down, each time in their order.
/// One that breaks is named in the log, and the others go on.
/// </summary>
public class ServicesHandler : SceneComponent
{
    private const string DEVORNI_TAG = "Services";

    /// <summary>Everything below this object when none are named.</summary>
    [Authored]
    protected List<SerializedService> m_SerializedServices = [];

    protected List<IService> m_Services = [];

    protected bool m_IsInitialized;

    private Queue<IService> _due;

    /// <summary>Initializes all services at once.</summary>
    public virtual void InitializeServices()
    {
        while (!InitializeNextService())
        {
        }
    }

    /// <summary>Initializes one more service, and returns true when all are done.</summary>
    public bool InitializeNextService()
    {
        if (m_IsInitialized)
        {
            return true;
        }
        if (_due is null)
        {
            ZARQFlowManager.Initialize();
            ZARQTrackConfig.Initialize();
            ZARQHardwareManager.Initialize();
            // If the setup fails, the services before the failure are still used.
            Guard.Run(this, static handler => handler.SetupServices());
            _due = new Queue<IService>(m_Services.OrderBy(static service => service.InitializationPriority));
        }
        if (_due.TryDequeue(out var next))
        {
            Devorni.LogFormat(DEVORNI_TAG, "<color=cyan>Initializing Service: {0}</color>", next.GetType());
            Guard.Run(next, static service => service.Initialize());
            return false;
        }
        m_Services = [.. m_Services.OrderBy(static service => service.UpdatePriority)];
        (_due, m_IsInitialized) = (null, true);
        Locator.HasAll |= BringsAll;
        return true;
    }

    public virtual void CleanUpServices()
    {
        Locator.HasAll &= !BringsAll;
        m_IsInitialized = false;
        m_Services = [.. m_Services.OrderBy(static service => service.CleanUpPriority)];
        // Services that haven't been initialized yet have nothing to clean up.
        foreach (var service in m_Services.Except(_due ?? []).ToArray())
        {
            Devorni.LogFormat(DEVORNI_TAG, "<color=magenta>Cleaning Up Service: {0}</color>", service.GetType());
            Guard.Run(service, static service => service.Dispose());
        }
        _due = null;
        ZARQFlowManager.Dispose();
        ZARQTrackConfig.Dispose();
        ZARQHardwareManager.Dispose();
    }

    public virtual void RemoveServices()
    {
        foreach (var service in m_Services)
        {
            // The next scene may have put its own in this place already.
            Locator.Remove(service.GetType(), service);
        }
        m_Services.Clear();
    }

    public virtual void UpdateServices(float deltaTime) => MoveOn(deltaTime, static (service, deltaTime) => service.UpdateService(deltaTime));

    public virtual void LateUpdateServices(float deltaTime) => MoveOn(deltaTime, static (service, deltaTime) => service.LateUpdateService(deltaTime));

    /// <summary>The services that must be ready before the game begins.</summary>
    public List<IGameSetup> GetGameSetups() => [.. Find<IGameSetup>()];

    /// <summary>All services of a type.</summary>
    public IEnumerable<T> Find<T>() where T : class => m_Services.OfType<T>();

    /// <summary>The handler brings all services of the game.</summary>
    protected virtual bool BringsAll => false;

    protected virtual void SetupServices()
    {
        foreach (var service in m_SerializedServices.Count > 0 ? m_SerializedServices : GetComponentsInChildren<SerializedService>(includeInactive: true))
        {
            SetupService(service.GetType(), service);
        }
    }

    protected void SetupService(Type type, IService service)
    {
        Locator.Set(type, service);
        m_Services.Add(service);
    }

    protected void SetupService<T>() where T : class, IService, new() => SetupService(typeof(T), new T());

    private void MoveOn(float deltaTime, Action<IService, float> step)
    {
        for (var i = 0; m_IsInitialized && i < m_Services.Count; i++)
        {
            if (IsAwake(m_Services[i]))
            {
                Guard.Run(m_Services[i], deltaTime, step);
            }
        }
    }

    private static bool IsAwake(IService service) => !service.IsHandlingPauseManager || !PauseManager.Instance.IsPaused;
}
