using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.WorldObjects;

/// <summary>Shows things only while the current pup is near.</summary>
public class ObjectToggleBehaviour : NearPupBehaviour
{
    [Authored]
    protected List<SceneObject> m_ToggledObjects = [];

    [Authored]
    protected List<Collider> m_ToggledColliders = [];

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        SetNear(false);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        CurrentWorldObject?.RegisterNotificationReceiver(this);
        AtEnd(() => CurrentWorldObject?.UnregisterNotificationReceiver(this));
    }

    protected override void SetNear(bool isNear)
    {
        foreach (var toggled in m_ToggledObjects)
        {
            IfAlive(toggled)?.SetActive(isNear);
        }
        foreach (var toggled in m_ToggledColliders)
        {
            IfAlive(toggled)?.ComponentEnabled = isNear;
        }
    }
}
