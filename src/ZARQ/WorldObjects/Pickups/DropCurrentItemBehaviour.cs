using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Asks the pup to put down or hand over what it carries.</summary>
public class DropCurrentItemBehaviour : WorldObjectBehavior
{
    [Authored]
    protected Transform m_DropPositionOverride;

    [Authored]
    protected bool _releaseWithoutDrop;

    [Authored]
    protected bool _sendEvent = true;
}
