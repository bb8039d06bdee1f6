using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.VFX;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>Lets a pup take the thing along, when it is tapped or when the pup comes by.</summary>
public class WorldObjectPickupBehaviour : WorldObjectTouchableBehavior
{
    /// <summary>What kind of thing it is. The numbers are kept in saves.</summary>
    public enum ePickupType
    {
        None = 0,
        ParkBench = 1,
        FireHydrant = 2,
        Garbage = 3,
        Compost = 4,
        Recycling = 5,
        FruitMixer = 6,
        TreasureChestCircle = 7,
        TreasureChestSquare = 8,
        TreasureChestTriangle = 9,
        SandBucket = 10,
        Corn = 11,
        Pumpkin = 12,
        Watermelon = 13,
        Pear = 14,
        Lemon = 15,
        Apple = 16,
        BridgeLog = 17,
        BunnyDonut = 18,
        DonutJump = 19,
        GemBlue = 20,
        GemGreen = 21,
        GemPurple = 22,
        FishShoal1 = 23,
        FishShoal2 = 24,
        FishShoal3 = 25,
        ReefSeedPink = 26,
        ReefSeedPurple = 27,
        ReefSeedRed = 28,
        ReefSeedYellow = 29,
        ReefSeedBlue = 30,
        ReefSeedGreen = 31,
        ReefSeedOrange = 32,
        BubbleClear = 33,
        BubbleColor = 34,
        Armor = 35,
        GoldenShield1 = 36,
        GoldenShield2 = 37,
        GoldenShield3 = 38,
        Potion1 = 39,
        Potion2 = 40,
        Potion3 = 41,
        LostPresent = 42,
        CrownRed = 43,
        CrownBlue = 44,
        CrownGreen = 45,
        FloatingHouse = 46,
    }

    [Authored]
    protected List<CharacterToWinchAnchor> m_CharacterToWinchAnchors = [];

    [Authored]
    protected List<PickupOffsetData> m_PickupOffsetDatas = [];

    /// <summary>Glides into its place on the pup instead of being there at once.</summary>
    [Authored]
    protected bool m_AnimateToCharacterAnchor;

    [Authored]
    protected ePickupType m_PickupType;

    /// <summary>The name of what it is meant for.</summary>
    [Authored]
    protected string m_PickupObjectTargetTag;

    [Authored]
    protected string m_OnPickupVO;

    /// <summary>Speaks only at every such pickup; 0: at each.</summary>
    [Authored]
    protected int m_PlayPickupVOEveryXTime;

    [Authored]
    protected string m_OnPickupSFX;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnPickup;

    [Authored]
    protected bool m_ResetIfNotOnNavMesh;

    /// <summary>A pup that comes by takes it along.</summary>
    [Authored]
    protected bool m_IsAutoPickupEnabled = true;

    /// <summary>Filled from the area it lies in.</summary>
    [Authored]
    protected Location m_Location;

    [Authored]
    protected eRewardValueType m_RewardValueType;

    [Authored]
    protected bool _checkPickupOnZoneUpdate;

    [Authored]
    protected bool _endStateOnPickup = true;

    [Authored]
    protected NavigateToBehaviour _pickupNavigateTo;

    /// <summary>In metres; 0 for the tool's own reach.</summary>
    [Authored]
    protected float _overridePickupDistance;

    [Authored]
    protected ParticleEmitter m_StarSparkle;

    [Authored]
    protected Transform m_WinchGoToAnchor;

    [Authored]
    protected OutlineEffect m_OutlineEffect;

    /// <summary>The state in which it is carried; without one, that with the behaviour for dropping it.</summary>
    [Authored]
    protected WorldObjectState _stateToSet;

    /// <summary>A pup begins to take it.</summary>
    public event Action OnObjectStartPickUp
    {
        add { }
        remove { }
    }

    public override eItemBehaviourType ItemBehaviourType => eItemBehaviourType.PICKUP;

    public List<CharacterToWinchAnchor> CharacterToWinchAnchors => m_CharacterToWinchAnchors;

    public bool AnimateToCharacterAnchor => m_AnimateToCharacterAnchor;

    public ePickupType PickupType => m_PickupType;

    public eWorldObjectTag PickupObjectTargetTag
    {
        get => m_PickupObjectTargetTag;
        set => m_PickupObjectTargetTag = value;
    }

    public string OnPickupVO => m_OnPickupVO;

    public bool IsAutoPickupEnabled
    {
        get => m_IsAutoPickupEnabled;
        set => m_IsAutoPickupEnabled = value;
    }

    public Location Location => m_Location;

    public eRewardValueType RewardValueType
    {
        get => m_RewardValueType;
        set => m_RewardValueType = value;
    }

    public NavigateToBehaviour PickupNavigateTo
    {
        set => _pickupNavigateTo = value;
    }

    public float OverridePickupDistance => _overridePickupDistance;

    [AliveOrNull]
    public Transform DefaultWinchGoToAnchor => m_WinchGoToAnchor;

    public bool IsObjectShown => true;

    /// <summary>Nobody tapped it; the pup came by.</summary>
    public bool DidAutomaticPickup => false;

    /// <summary>It has got into an on-foot zone, or out of one.</summary>
    public bool IsZoneIncorrect => false;

    public Vector3 GetOffsetToPickupAnchor(CharacterID characterID) => Vector3.Zero;

    /// <summary>Back to where it was picked up.</summary>
    public void ResetPosition()
    {
    }

    public void ResetLocalRotation()
    {
    }

    /// <summary>It hangs on the pup.</summary>
    public void OnPickedUp()
    {
    }

    /// <summary>Where the line of one form of a pup takes hold.</summary>
    [Serializable]
    public sealed class CharacterToWinchAnchor
    {
        public CharacterID m_CharacterID;
        public Transform m_WinchAnchor;
    }

    /// <summary>Where the thing sits on some of the pups.</summary>
    [Serializable]
    public sealed class PickupOffsetData
    {
        public string m_Name = "";
        public bool m_AllVehicles;

        /// <summary>Every pup on foot.</summary>
        public bool m_AllPuppies;
        public List<CharacterID> m_CharacterIDs = [];
        public Vector3 m_Offset;
    }
}
