using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>A key that fits the chests of its shape.</summary>
public class KeyItemController : WorldObjectBaseController, ISpeaker
{
    [Authored, Needed]
    private WorldObjectContext m_Context;

    /// <summary>The state in which it flies into the lock.</summary>
    [Authored, Needed]
    private WorldObjectState m_TreasureChestState;

    [Authored, Needed]
    private WorldObjectPickupBehaviour m_WorldObjectPickupBehaviour;

    [Authored]
    private bool m_AssignPickupVO = true;

    [Authored]
    private SceneObject m_Circle;

    [Authored]
    private SceneObject m_Square;

    [Authored]
    private SceneObject m_Triangle;

    private eTreasureChestRewardType m_TreasureChestRewardType;
    private eTreasureChestType m_TreasureChestType;
    private TreasureChestController m_TreasureChestController;

    public eTreasureChestRewardType TreasureChestRewardType => m_TreasureChestRewardType;

    public eTreasureChestType TreasureChestType => m_TreasureChestType;

    /// <summary>The one that it flies into.</summary>
    [AliveOrNull]
    public TreasureChestController TreasureChestController => m_TreasureChestController;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_WorldObjectPickupBehaviour.OnObjectStartPickUp += OnStartPickUp;
        AtEnd(() => m_WorldObjectPickupBehaviour.OnObjectStartPickUp -= OnStartPickUp);
    }

    public virtual List<VOData> GetVODataList()
        => PrefabVOData.ListOf(TreasureShape.Of(eTreasureChestType.CIRCLE).KeyVO, TreasureShape.Of(eTreasureChestType.SQUARE).KeyVO, TreasureShape.Of(eTreasureChestType.TRIANGLE).KeyVO);

    public void AssignTreasureChestType(eTreasureChestType type, eTreasureChestRewardType reward)
    {
        (m_TreasureChestType, m_TreasureChestRewardType) = (type, reward);
        if (reward != eTreasureChestRewardType.TREAT)
        {
            m_WorldObjectPickupBehaviour.RewardValueType = eRewardValueType.REPEATABLE_SINGLE_GOAL;
        }
        if (TreasureShape.Of(type) is not { } shape)
        {
            return;
        }
        IfAlive(m_Circle)?.SetActive(type == eTreasureChestType.CIRCLE);
        IfAlive(m_Square)?.SetActive(type == eTreasureChestType.SQUARE);
        IfAlive(m_Triangle)?.SetActive(type == eTreasureChestType.TRIANGLE);
        if (m_AssignPickupVO)
        {
            m_WorldObjectPickupBehaviour.OnPickupVO = shape.KeyVO;
        }
        (m_WorldObjectPickupBehaviour.PickupObjectTargetTag, m_WorldObjectPickupBehaviour.PickupType) = (shape.Tag, shape.PickupType);
    }

    public void GoToTreasureChest(TreasureChestController chest)
    {
        m_TreasureChestController = chest;
        m_Context.SetState(m_TreasureChestState);
    }

    /// <summary>Called when it has been turned.</summary>
    public void OnKeyItemReachedTreasureChest()
    {
        Pup?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.CELEBRATE);
        TreasureChestController?.TriggerChestOpenSequence();
        m_TreasureChestController = null;
    }

    private static void OnStartPickUp() => SFX.Play("ZARQ_TH_KeyGrab");
}
