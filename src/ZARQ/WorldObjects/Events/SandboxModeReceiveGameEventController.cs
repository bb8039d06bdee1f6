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
}
