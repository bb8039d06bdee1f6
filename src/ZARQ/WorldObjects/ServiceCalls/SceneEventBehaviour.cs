using System.Collections.Generic;
using Engine.Objects;
using Roded.Events;

namespace ZARQ.WorldObjects;

/// <summary>Calls methods that content names.</summary>
public class SceneEventBehaviour : WorldObjectBehavior
{
    [Authored]
    protected List<EventResponse> m_OnTriggered = [];

    public List<EventResponse> OnTriggered => m_OnTriggered;
}
