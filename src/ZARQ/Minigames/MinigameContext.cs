using System.Collections.Generic;
using Engine.Objects;
using Roded.Flow;
using Roded.Patterns.Observer;
using ZARQ.StateMachines;

namespace ZARQ.Minigames;

/// <summary>Runs a minigame from the film at its start to the celebration, and tells its states about events of the view.</summary>
public class MinigameContext : MachineContext
{
    protected View m_CurrentView;

    [AliveOrNull]
    public MinigameState CurrentMinigameState => CurrentMachineState as MinigameState;

    [AliveOrNull]
    public View CurrentView => IfAlive(m_CurrentView);

    public override void Initialize(Dictionary<string, object> initializationParameters)
    {
        base.Initialize(initializationParameters);
        if (initializationParameters?.GetValueOrDefault(MinigameView.VIEW_KEY) is View view)
        {
            m_CurrentView = view;
            view.RegisterObserver(this);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        CurrentView?.UnregisterObserver(this);
        m_CurrentView = null;
    }

    /// <summary>Receives the parameters that a closed screen above the game hands back.</summary>
    public override void OnNotify(ISubject subject, object argument)
    {
        base.OnNotify(subject, argument);
        if (argument is Dictionary<string, object> parameters)
        {
            CurrentMinigameState?.OnViewNotification(parameters);
        }
    }
}
