using Engine.Drawing;
using Engine.Objects;
using Roded.Extensions;

namespace ZARQ.WorldObjects;

/// <summary>Lets the opponent play, and counts the things that it delivers.</summary>
public abstract class BaseTapContestAIGameplayBehaviour : WorldObjectBehavior
{
    [Authored]
    protected int m_ApplesToGrab = 9;

    [Authored]
    protected ParticleEmitter m_AppleInBasketParticleSystem;

    protected BaseTapContestOpponentAI m_OpponentAI;
    protected int m_ApplesCounter;

    [AliveOrNull]
    private protected BaseTapContestController Contest => CurrentWorldObject?.GetController<BaseTapContestController>();

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Contest is { } contest)
        {
            contest.PlayerLead = 0;
            m_OpponentAI = contest.CurrentOpponentData.m_OpponentAI;
            m_OpponentAI.Initialize(contest, OnAppleReachedBasket);
            AtEnd(m_OpponentAI.Dispose);
        }
    }

    /// <summary>The player has begun.</summary>
    public override void TriggerBehavior()
    {
        m_IsBehaviourActive = true;
        m_ApplesCounter = 0;
        IfAlive(m_OpponentAI)?.StartContest();
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        IfAlive(m_OpponentAI)?.UpdateAI(deltaTime);
    }

    protected virtual void OnAppleReachedBasket()
    {
        m_ApplesCounter++;
        IfAlive(m_AppleInBasketParticleSystem)?.Play();
        if (Contest is not { } contest)
        {
            return;
        }
        contest.PlayerLead--;
        if (m_ApplesCounter == m_ApplesToGrab)
        {
            contest.OnMinigameComplete(didPlayerWin: false);
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}

/// <summary>Lets the opponent dive for apples.</summary>
public sealed class AppleEatingContestAIGameplayBehaviour : BaseTapContestAIGameplayBehaviour
{
    [AliveOrNull]
    private AppleEatingContestController Pool => IfAlive(Contest) as AppleEatingContestController;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Pool?.OpponentPoolApples.Shuffle();
    }

    protected override void OnAppleReachedBasket()
    {
        // The last one ends the state, and with it all that is known here.
        var pool = Pool;
        base.OnAppleReachedBasket();
        AppleEatingContestController.ShowNext(IfAlive(pool)?.OpponentBasketApples ?? []);
    }
}

/// <summary>Lets the opponent pack fruit.</summary>
public sealed class GroceryBagPackingContestAIGameplayBehaviour : BaseTapContestAIGameplayBehaviour;
