/*
 * Hangs a caught object on an anchor: the object becomes the anchor's child, moves to its authored
 * offset and loses its collider.
 */
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.WorldObjects;

/// <summary>Something that can be caught on the hook of an <see cref="ActivityWinchLineController"/>.</summary>
public sealed class ActivityWinchPickUpController : WorldObjectBaseController
{
    [Authored, Needed]
    private Transform m_PickUpObject;

    [Authored]
    private Vector3 m_ObjectLocalOffset;

    [Authored]
    private Collider m_ObjectCollider;

    public SceneObject GetPickUpObject => m_PickUpObject.SceneObject;

    public void AttachObjectToWinch(Transform anchor)
    {
        m_PickUpObject.SetParent(anchor);
        // Set after SetParent, because a local position counts from the parent, which is now the
        // anchor.
        m_PickUpObject.LocalPosition = m_ObjectLocalOffset;
        IfAlive(m_ObjectCollider)?.ComponentEnabled = false;
    }
}
