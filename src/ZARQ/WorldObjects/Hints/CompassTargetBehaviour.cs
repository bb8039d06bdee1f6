using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Entity;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Marks the place where something belongs that is being carried.</summary>
public class CompassTargetBehaviour : WorldObjectTouchableBehavior, ICharacterNotification
{
    [Authored]
    protected PickupTargetEntity m_Entity;

    [Authored]
    protected string m_SFXOnShowCompass;

    [Authored]
    protected Transform m_VFXAnchor;

    [Authored]
    protected CameraZone m_CameraHintZone;

    /// <summary>The camera may have a look at it.</summary>
    public virtual bool PlayCameraHint => false;

    public void EnableCameraZone(bool enable)
    {
    }

    /// <summary>Marks the place, if it is the one that the pup is looking for.</summary>
    protected void ShowVFX()
    {
    }

    protected void HideVFX()
    {
    }

    public virtual void OnCurrentCharacterChanged(Character newCharacter)
    {
    }
}
