using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Shows things only while the pup that is played is near.</summary>
public class ObjectToggleBehaviour : WorldObjectBehavior, ICharacterNotification
{
    [Authored]
    protected List<SceneObject> m_ToggledObjects = [];

    [Authored]
    protected List<Collider> m_ToggledColliders = [];

    public virtual void OnCurrentCharacterChanged(Character newCharacter)
    {
    }
}
