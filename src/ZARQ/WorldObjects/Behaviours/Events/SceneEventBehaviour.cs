using System.Collections.Generic;
using Engine.Objects;
using Roded.Events;

namespace ZARQ.WorldObjects;

/// <summary>Calls methods of other components, which content names.</summary>
public class SceneEventBehaviour : WorldObjectBehavior
{
    [Authored]
    protected List<EventResponse> m_OnTriggered = [];

    public List<EventResponse> OnTriggered => m_OnTriggered;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        foreach (var response in m_OnTriggered)
        {
            response.Invoke(null);
        }
    }
}
