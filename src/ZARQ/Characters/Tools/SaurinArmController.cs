using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Assets;

namespace ZARQ.Characters;

/// <summary>The arms that a dinosaur vehicle can put on, one at a time.</summary>
public class SaurinArmController : BaseCharacterController
{
    public enum ArmType
    {
        None = -1,
        Shooting = 0,
        Strength = 1,
        ObstacleDodge = 2,
        Fishing = 3,
        Catapult = 4,
    }

    [Authored]
    protected List<SaurinArmData> m_Arms = [];

    /// <summary>Where the present arm is.</summary>
    [AliveOrNull]
    public GenericAssetAnchor ArmAnchor => null;

    public void LoadArm(ArmType armType)
    {
    }

    /// <param name="loadArm">Puts the arm on first when the vehicle has none.</param>
    public void LaunchArm(ArmType armType, Action onArmLaunched, bool loadArm)
    {
    }

    public void RetractArm(ArmType armType, Action onArmRetracted)
    {
    }

    public void UnloadArm(ArmType armType)
    {
    }

    public bool IsArmDeployed(ArmType armType) => false;

    public void SetAnimatorFloat(string parameterName, float value)
    {
    }
}

/// <summary>One arm that a vehicle can put on.</summary>
[Serializable]
public sealed class SaurinArmData
{
    public SaurinArmController.ArmType m_ArmType;
    public GenericAssetAnchor m_ArmAnchor;

    /// <summary>Only while the arm is loaded.</summary>
    [NotAuthored]
    public SaurinArm m_SaurinArm;
}
