using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Leaves a state when a screen covers the town, and comes back with it.</summary>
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

    public bool IsInFocus => false;
}
