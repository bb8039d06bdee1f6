using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Services.Minigames;
using ZARQ.StateMachines;

namespace ZARQ.Minigames;

/// <summary>The base of all states of a minigame.</summary>
public abstract class MinigameState : MachineState
{
    /// <summary>The name of an <see cref="eMinigameStateID"/>, or one of the minigame's own.</summary>
    [Authored]
    protected string m_MinigameStateID = "";

    [AliveOrNull]
    public MinigameContext CurrentMinigameContext => IfAlive(m_MachineContext) as MinigameContext;

    /// <summary>From here on nobody drives about by touching the ground.</summary>
    protected static void SwitchNavigationOff()
    {
        if (Locator.Get<TouchNavigationService>() is { } navigation)
        {
            navigation.IsNavigationEnabled = false;
        }
    }

    [AliveOrNull]
    protected static MinigameCameraService Cameras => Locator.Get<MinigameCameraService>();

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        StateId = m_MinigameStateID;
    }

    /// <summary>The view opened, closed, or got something back from a screen above it.</summary>
    public virtual void OnViewNotification(Dictionary<string, object> parameters)
    {
    }
}
