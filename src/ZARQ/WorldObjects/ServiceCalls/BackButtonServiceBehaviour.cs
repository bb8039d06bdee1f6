using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Takes the back button away, or gives it back.</summary>
public class BackButtonServiceBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_SetBackButtonIgnoreStatus;

    [Authored]
    protected bool m_ForceIgnoreBackButton;
}
