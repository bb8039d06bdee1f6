using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Entity;

namespace ZARQ.Characters;

/// <summary>A needle at the pup that points to where the carried thing belongs.</summary>
public class CompassController : BaseCharacterController, ICharacterNotification
{
    protected const string REPAIRABLE_TARGET_CUSTOM_DATA_KEY = "RepairableSaveKey";

    [Authored]
    protected CharacterUIDefinition m_CharacterUIDefinition;

    [Authored]
    protected Transform m_Compass;

    [Authored]
    protected List<MeshRenderer> m_CompassRenderers = [];

    /// <summary>The share of the way that it turns in a second.</summary>
    [Authored]
    protected float m_RotateSpeed = 5;

    /// <summary>What it points to.</summary>
    public PickupTargetEntityData CurrentEntityData => null;

    public string CurrentEntityID => CurrentEntityData?.Id;

    public void StartCompass(List<PickupTargetEntityData> pickupTargets)
    {
    }

    public void StopCompass()
    {
    }

    public void ShowCompass()
    {
    }

    public void HideCompass()
    {
    }

    public void OnCurrentCharacterChanged(Character newCharacter)
    {
    }
}
