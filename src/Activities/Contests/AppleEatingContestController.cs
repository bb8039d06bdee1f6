using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Saving;

namespace ZARQ.WorldObjects;

/// <summary>Diving for apples. Each contest brings the next opponent.</summary>
public class AppleEatingContestController : BaseTapContestController
{
    public const string OPPONENT_TURN_KEY = "AppleEatingContestOpponentKey";

    /// <summary>Appear one by one as they are delivered.</summary>
    [Authored]
    private List<SceneObject> m_PlayerBasketApples = [];

    [Authored]
    private List<SceneObject> m_OpponentBasketApples = [];

    [Authored]
    private List<FloatingApple> m_PlayerPoolApples = [];

    [Authored]
    private List<FloatingApple> m_OpponentPoolApples = [];

    public List<SceneObject> PlayerBasketApples => m_PlayerBasketApples;

    public List<SceneObject> OpponentBasketApples => m_OpponentBasketApples;

    public List<FloatingApple> PlayerPoolApples => m_PlayerPoolApples;

    public List<FloatingApple> OpponentPoolApples => m_OpponentPoolApples;

    /// <summary>Puts one more into a basket.</summary>
    public static void ShowNext(List<SceneObject> basket) => IfAlive(basket.Find(static apple => !apple.ActiveSelf))?.SetActive(true);

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_PlayerPoolApples.ForEach(static apple => apple.TriggerHover());
        m_OpponentPoolApples.ForEach(static apple => apple.TriggerHover());
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (WorldObject is { MayBeSeen: false })
        {
            return;
        }
        foreach (var apple in m_PlayerPoolApples)
        {
            apple.UpdateTimelines(deltaTime);
        }
        foreach (var apple in m_OpponentPoolApples)
        {
            apple.UpdateTimelines(deltaTime);
        }
    }

    public override bool AllPlayerItemsCollected() => m_PlayerBasketApples.Exists(static apple => apple.ActiveSelf);

    public override bool AllNPCItemsCollected() => m_OpponentBasketApples.Exists(static apple => apple.ActiveSelf);

    public override void SetCurrentOpponent()
    {
        // An older game may have had more of them.
        var turn = Math.Max(SaveManager.Instance.Load(OPPONENT_TURN_KEY, 0), 0) % m_OpponentDatas.Count;
        m_CurrentOpponentData = m_OpponentDatas[turn];
        SaveManager.Instance.Save(OPPONENT_TURN_KEY, (turn + 1) % m_OpponentDatas.Count, true);
    }
}
