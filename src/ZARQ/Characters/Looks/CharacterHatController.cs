using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Puts hats on a pup and takes them off again.</summary>
public class CharacterHatController : BaseCharacterController
{
    [Authored]
    protected SceneObject m_DefaultHat;

    [Authored]
    protected Transform m_HatAnchor;

    [Authored]
    protected List<SceneObject> m_AdditionalDefaultHats = [];

    /// <summary>Wears them on the pup that stands beside the vehicle.</summary>
    [Authored]
    protected bool m_UsePupOnGround;

    [Authored]
    protected SceneObject m_PupOnGroundDefaultHat;

    [Authored]
    protected Transform m_PupOnGroundHatAnchor;

    [Authored]
    protected List<SceneObject> m_AdditionalOnGroundHats = [];

    [Authored]
    protected bool m_UseOffset;

    [Authored]
    protected Vector3 m_HatOffset;

    [AliveOrNull]
    public Transform CustomHat => null;

    [AliveOrNull]
    public Transform HatParent => m_UsePupOnGround ? m_PupOnGroundHatAnchor : m_HatAnchor;

    public bool HasCustomHat => false;

    /// <summary>The hat was loaded for the pup.</summary>
    public bool IsDynamicHat => false;

    public string HatAddressableID => null;

    /// <summary>Wears a hat that belongs to something else.</summary>
    public void AssignCustomHat(Transform hat)
    {
    }

    /// <summary>Loads a hat and wears it.</summary>
    public void EquipWithDynamicHat(string assetAddress)
    {
    }

    public void ResetCustomHat()
    {
    }

    public void ClearHatAsset()
    {
    }
}
