using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The object begins anew when the player has gone to another place.</summary>
public class RestartOnLocationChangeBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_SetStateOnLocationChange;

    /// <summary>Else its state just ends.</summary>
    [Authored]
    protected bool m_RestartOnLocationChange = true;

    [Authored]
    protected WorldObjectState m_StateToSet;

    [Authored]
    protected bool m_DontTriggerIfWithinZone;
}
