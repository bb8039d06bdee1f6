using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Lets the bikers move along with an object, or frees them again.</summary>
public sealed class ZQJParentZQJToBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool m_ReparentToZQJService;

    [Authored]
    private Transform m_GenericParentTo;

    [Authored]
    private bool m_ResetRotationAndPosition;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Locator.Get<TrailPackService>() is not { Character: { } riders } service)
        {
            return;
        }
        if (m_ReparentToZQJService)
        {
            riders.Transform.SetParent(service.Transform);
        }
        else if (Alive(m_GenericParentTo))
        {
            riders.Transform.SetParent(m_GenericParentTo);
            if (m_ResetRotationAndPosition)
            {
                riders.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            }
        }
    }
}
