using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Utilities;
using static ZARQ.WorldObjects.GroceryBagPackingContestController;

namespace ZARQ.WorldObjects;

/// <summary>Packs fruit; pumpkins and melons are heavy.</summary>
public sealed class GroceryBagPackingContestKelpinAI : BaseTapContestOpponentAI
{
    private const string GRAB_ANIM_TRIGGER_LIGHT = "LightItem";
    private const string GRAB_ANIM_TRIGGER_HEAVY = "HeavyItem";
    private const string LIGHT_ITEM_STATE = "LightItem";
    private const string HEAVY_ITEM_STATE = "HeavyItem";
    private new const string GRAB_APPLE_ANIM_CALLBACK_ID = "ItemGrabbed";
    private new const string THROW_APPLE_ANIM_CALLBACK_ID = "ThrowItem";

    [Authored]
    private TimelinePlayer m_KelpinGameplayIntro;

    [Authored]
    private SceneObject m_GrabbedGrocery;

    [Authored]
    private TimelinePlayer m_GroceryThrowTimeline;

    /// <summary>The models for the fruit in the opponent's hand.</summary>
    [Authored]
    private List<GroceryFruit> m_BasketFruits = [];

    [Authored]
    private Transform m_HandParent;

    private bool m_ContestStarted;

    // Kelpin has come to an empty tray, and waits for the next fruit.
    private bool m_WaitsForFruit;

    private ThrownItem Flight => field ??= new ThrownItem(m_GroceryThrowTimeline);

    [AliveOrNull]
    private GroceryBagPackingContestController Table => IfAlive(m_AppleEatingController) as GroceryBagPackingContestController;

    public override void StartContest()
    {
        m_ContestStarted = true;
        TriggerGrabApple();
    }

    public override void UpdateAI(float deltaTime)
    {
        base.UpdateAI(deltaTime);
        TimelineUtility.AdvanceTimeline(m_KelpinGameplayIntro, deltaTime, loop: false, hold: false);
    }

    public override void Dispose()
    {
        base.Dispose();
        (m_ContestStarted, m_WaitsForFruit) = (false, false);
        Flight.Stop();
        IfAlive(m_GrabbedGrocery)?.SetActive(false);
    }

    /// <summary>Called by timelines.</summary>
    public void TryStartPlaying()
    {
        if (m_ContestStarted)
        {
            TriggerGrabApple();
        }
    }

    protected override void TriggerGrabApple()
    {
        var next = Table?.GetNextOpponentFruit();
        m_WaitsForFruit = next is null;
        if (next is not null)
        {
            Moves?.SetTrigger(next.m_FruitType == eFruitType.CORN ? GRAB_ANIM_TRIGGER_LIGHT : GRAB_ANIM_TRIGGER_HEAVY);
        }
    }

    protected override void OnAnimationProgressionReached(string stateID, string callbackID, float progress)
    {
        switch (callbackID)
        {
            case GRAB_APPLE_ANIM_CALLBACK_ID:
                GrabApple();
                break;
            case THROW_APPLE_ANIM_CALLBACK_ID:
                ThrowApple();
                break;
        }
    }

    protected override void OnAnimationExited(string stateID)
    {
        if (stateID is LIGHT_ITEM_STATE or HEAVY_ITEM_STATE)
        {
            TriggerGrabApple();
        }
    }

    protected override void GrabApple()
    {
        base.GrabApple();
        if (Table?.GetNextOpponentFruit() is { } fruit)
        {
            fruit.m_Fruit.SetActive(false);
            m_BasketFruits.ForEach(looks => looks.m_Fruit.SetActive(looks.m_FruitType == fruit.m_FruitType));
        }
        SFX.Play("ZARQ_GS_VsGrab");
        ThrownItem.PutInto(m_GrabbedGrocery, m_HandParent);
    }

    protected override void ThrowApple()
    {
        ThrownItem.TakeFrom(m_GrabbedGrocery, Transform);
        Flight.Throw(OnAppleReachedBasket);
        SFX.Play("ZARQ_GS_VsThrow");
    }

    protected override void OnAppleReachedBasket()
    {
        m_GrabbedGrocery.SetActive(false);
        if (Table is { } table && table.AllNPCItemsCollected())
        {
            table.RescaleNewOpponentFruits();
            if (m_WaitsForFruit)
            {
                TriggerGrabApple();
            }
        }
        base.OnAppleReachedBasket();
    }
}
