using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Puts the object into another state when the town turns into a race track, and back.</summary>
public class SandboxModeReceiveGameEventController : WorldObjectBaseController
{
    [Serializable]
    public class EventToState
    {
        public SandboxModeGameEvent.SandboxMode m_SandboxMode;

        /// <summary>None means where it was before the town left this mode.</summary>
        public WorldObjectState m_State;

        [NotAuthored]
        public WorldObjectState m_CachedState;
    }

    [Authored]
    protected List<EventToState> m_EventsToStates = [];

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        Hear<SandboxModeGameEvent>(OnModeChanged);
    }

    private void OnModeChanged(SandboxModeGameEvent change)
    {
        if (IfAlive(_worldObject)?.Context is not { } context || ReferenceEquals(change.TriggeringWO, _worldObject))
        {
            return;
        }
        var current = context.CurrentWorldObjectState;
        WorldObjectState chosen = null;
        foreach (var entry in m_EventsToStates)
        {
            if (entry.m_SandboxMode == change.NewSandboxMode)
            {
                // If several entries fit, the last one counts.
                var target = IfAlive(entry.m_State) ?? IfAlive(entry.m_CachedState);
                chosen = Alive(target) && !ReferenceEquals(target, current) ? target : chosen;
            }
            else if (!Alive(entry.m_State) && Alive(current))
            {
                entry.m_CachedState = current;
            }
        }
        if (Alive(chosen))
        {
            context.SetState(chosen);
        }
    }
}
