using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;

namespace ZARQ.WorldObjects;

/// <summary>Packing fruit into bags. An empty tray comes back full through a door in the table.</summary>
public class GroceryBagPackingContestController : BaseTapContestController
{
    public enum eFruitType
    {
        CORN = 0,
        PUMPKIN = 1,
        MELON = 2,
    }

    [Serializable]
    public class GroceryFruit
    {
        public eFruitType m_FruitType;
        public SceneObject m_Fruit;
    }

    public const string PLAYER_OPEN_STATE = "PlayerOpen";
    public const string OPEN_PLAYER_FRUIT = "OpenPlayerFruits";
    public const string NPC_OPEN_STATE = "NPCOpen";
    public const string OPEN_NPC_FRUIT = "OpenNPCFruits";

    private const float GrowTime = 0.25f;

    /// <summary>The fruit on the pup's tray. A fruit that is taken is hidden there.</summary>
    [Authored]
    private List<GroceryFruit> m_PlayerBasketFruits = [];

    [Authored]
    private List<GroceryFruit> m_OpponentBasketFruits = [];

    [Authored]
    private Transform m_PlayerFruitBundle;

    [Authored]
    private Transform m_OpponentFruitBundle;

    [Authored]
    private AnimationController m_TableAnimator;

    // A tray is on its way, and waits for its door.
    private bool m_PlayerAnimationTriggered;
    private bool m_NPCAnimationTriggered;
    private Tween m_PlayerTween;
    private Tween m_OpponentTween;

    public List<GroceryFruit> PlayerBasketFruits => m_PlayerBasketFruits;

    public List<GroceryFruit> OpponentBasketFruits => m_OpponentBasketFruits;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        if (Alive(m_TableAnimator))
        {
            m_TableAnimator.Initialize(worldObject);
            m_TableAnimator.OnAnimationExited += OnAnimationExited;
        }
    }

    public override bool AllPlayerItemsCollected() => GetNextPlayerFruit() is null;

    public override bool AllNPCItemsCollected() => GetNextOpponentFruit() is null;

    /// <summary>Null on an empty tray.</summary>
    public GroceryFruit GetNextPlayerFruit() => m_PlayerBasketFruits.Find(static fruit => fruit.m_Fruit.ActiveSelf);

    /// <inheritdoc cref="GetNextPlayerFruit"/>
    public GroceryFruit GetNextOpponentFruit() => m_OpponentBasketFruits.Find(static fruit => fruit.m_Fruit.ActiveSelf);

    public override void OnMinigameComplete(bool didPlayerWin)
    {
        base.OnMinigameComplete(didPlayerWin);
        FillTrays();
    }

    public void FillTrays()
    {
        (m_PlayerAnimationTriggered, m_NPCAnimationTriggered) = (false, false);
        Fill(m_PlayerBasketFruits, m_PlayerFruitBundle, Vector3.One);
        Fill(m_OpponentBasketFruits, m_OpponentFruitBundle, Vector3.One);
    }

    public void RescaleNewPlayerFruits()
    {
        m_PlayerAnimationTriggered = true;
        Refill(m_PlayerBasketFruits, m_PlayerFruitBundle, OPEN_PLAYER_FRUIT);
    }

    public void RescaleNewOpponentFruits()
    {
        m_NPCAnimationTriggered = true;
        Refill(m_OpponentBasketFruits, m_OpponentFruitBundle, OPEN_NPC_FRUIT);
    }

    private static void Fill(List<GroceryFruit> fruits, Transform bundle, Vector3 size)
    {
        fruits.ForEach(static fruit => fruit.m_Fruit.SetActive(true));
        IfAlive(bundle)?.LocalScale = size;
    }

    private void Refill(List<GroceryFruit> fruits, Transform bundle, string trigger)
    {
        Fill(fruits, bundle, Vector3.Zero);
        IfAlive(m_TableAnimator)?.SetTrigger(trigger);
        SFX.Play("ZARQ_GS_TrayUp");
    }

    private void OnAnimationExited(string stateID)
    {
        switch (stateID)
        {
            case NPC_OPEN_STATE:
                OnNPCDoorOpen();
                break;
            case PLAYER_OPEN_STATE:
                OnPlayerDoorOpen();
                break;
        }
    }

    private void OnPlayerDoorOpen()
    {
        if (m_PlayerAnimationTriggered)
        {
            m_PlayerAnimationTriggered = false;
            Grow(ref m_PlayerTween, m_PlayerFruitBundle);
        }
    }

    private void OnNPCDoorOpen()
    {
        if (m_NPCAnimationTriggered)
        {
            m_NPCAnimationTriggered = false;
            Grow(ref m_OpponentTween, m_OpponentFruitBundle);
        }
    }

    private static void Grow(ref Tween tween, Transform bundle)
    {
        tween?.Kill();
        tween = bundle.TweenScale(1, GrowTime);
    }
}
