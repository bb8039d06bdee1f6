using System.Collections.Generic;
using Engine.Objects;
using Roded.Flow;
using ZARQ.Flow;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Leaves a state while a screen covers the town, and returns to it after that.</summary>
public class FocusStateChangeController : WorldObjectBaseController
{
    [Authored]
    protected bool m_SetToPrevStateOnFocusGain;

    /// <summary>The ids of the states that are left.</summary>
    [Authored]
    protected List<string> m_CheckFocusLostStates = [];

    [Authored]
    protected WorldObjectState m_FocusLostState;

    [Authored]
    protected bool _EndStateOnFocusGain;

    private bool _canChangeStateDuringFocus;
    private WorldObjectState m_PreviousState;

    public bool IsInFocus { get; private set; }

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        IsInFocus = FlowManager.Existing is { CurrentView: { } view } && view.Key == FlowConstants.FlowScenes.SANDBOX;
        if (Locator.Get<SandboxAreaService>() is { } areas)
        {
            areas.SandboxOnFocusGain += OnFocusGain;
            areas.SandboxOnFocusLost += OnFocusLost;
            AtEnd(() => areas.SandboxOnFocusGain -= OnFocusGain);
            AtEnd(() => areas.SandboxOnFocusLost -= OnFocusLost);
        }
    }

    private void OnFocusLost()
    {
        IsInFocus = false;
        if (IfAlive(_worldObject)?.Context is not { CurrentWorldObjectState: { StateId.Length: > 0 } state } context || !m_CheckFocusLostStates.Contains(state.StateId))
        {
            return;
        }
        if (m_SetToPrevStateOnFocusGain)
        {
            m_PreviousState = state;
        }
        context.SetState(m_FocusLostState);
        _canChangeStateDuringFocus = true;
    }

    private void OnFocusGain()
    {
        IsInFocus = true;
        if (m_SetToPrevStateOnFocusGain && Alive(m_PreviousState))
        {
            IfAlive(_worldObject)?.Context?.SetState(m_PreviousState);
            m_PreviousState = null;
        }
        if (_EndStateOnFocusGain && _canChangeStateDuringFocus)
        {
            IfAlive(_worldObject)?.ForceEndCurrentState();
            _canChangeStateDuringFocus = false;
        }
    }
}
