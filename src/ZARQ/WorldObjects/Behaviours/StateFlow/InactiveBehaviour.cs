using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Hides the object while its state lasts.</summary>
public class InactiveBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_ActivateOnEnd;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        CurrentWorldObject?.SetObjectActive(false);
        if (m_ActivateOnEnd)
        {
            AtEnd(() => CurrentWorldObject?.SetObjectActive(true));
        }
    }
}
