using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Uses its object up when its state begins, or when it ends.</summary>
public class ConsumableBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_ConsumeOnActivate;
}
