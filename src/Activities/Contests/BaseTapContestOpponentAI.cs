using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.WorldObjects;

/// <summary>
/// An opponent that takes a thing, throws it, and takes the next. Its animator says when each of that happens, and plays faster or slower.
/// </summary>
public abstract class BaseTapContestOpponentAI : SceneComponent
{
    public const string THROW_APPLE_ANIM_STATE = "ThrowApple";
    public const string GRAB_APPLE_ANIM_CALLBACK_ID = "GrabApple";
    public const string WATER_SPLASH_ANIM_CALLBACK_ID = "TriggerWaterSplash";
    public const string THROW_APPLE_ANIM_CALLBACK_ID = "ThrowApple";
    public const string ANIMATION_SPEED_KEY = "AppleEatingContestMultiplier";

    private const float Slowest = 0.4f;
    private const float Fastest = 2.5f;

    [Authored]
    protected List<ParticleEmitter> m_WaterSplashParticles = [];

    [Authored]
    protected MinMaxFloat m_AnimationSpeedLimits = new(1, 1);

    /// <summary>How much faster it gets for each one that the player is ahead, and slower for each that it is ahead itself; 0.3 is a third.</summary>
    [Authored]
    protected float m_FollowsPlayer;

    protected BaseTapContestController m_AppleEatingController;

    private AnimationController m_Moves;
    private Action m_OnAppleReachedBasket;

    /// <summary>The opponent's own animations while it plays.</summary>
    [AliveOrNull]
    protected AnimationController Moves => IfAlive(m_Moves);

    /// <param name="onAppleReachedBasket">Called for each thing that it has delivered.</param>
    public virtual void Initialize(BaseTapContestController controller, Action onAppleReachedBasket)
    {
        (m_AppleEatingController, m_OnAppleReachedBasket, m_Moves) = (controller, onAppleReachedBasket, controller.CurrentOpponentData.m_Animator);
        m_Moves.OnAnimationProgressionReached += OnAnimationProgressionReached;
        m_Moves.OnAnimationExited += OnAnimationExited;
    }

    /// <summary>The player has begun.</summary>
    public virtual void StartContest()
    {
    }

    public virtual void Dispose()
    {
        if (Alive(m_Moves))
        {
            m_Moves.OnAnimationProgressionReached -= OnAnimationProgressionReached;
            m_Moves.OnAnimationExited -= OnAnimationExited;
        }
        (m_AppleEatingController, m_OnAppleReachedBasket, m_Moves) = (null, null, null);
    }

    public virtual void UpdateAI(float deltaTime)
    {
    }

    /// <summary>Begins with the next one.</summary>
    protected virtual void TriggerGrabApple()
    {
    }

    protected virtual void GrabApple()
    {
        var follows = Math.Clamp(1 + m_FollowsPlayer * m_AppleEatingController.PlayerLead, Slowest, Fastest);
        Moves?.SetFloat(ANIMATION_SPEED_KEY, m_AnimationSpeedLimits.GetRandomValue() * follows);
    }

    protected virtual void ThrowApple()
    {
    }

    protected virtual void TriggerWaterSplash() => m_WaterSplashParticles.ForEach(static splash => splash.Play());

    protected virtual void OnAppleReachedBasket() => m_OnAppleReachedBasket?.Invoke();

    protected virtual void OnAnimationProgressionReached(string stateID, string callbackID, float progress)
    {
        switch (callbackID)
        {
            case GRAB_APPLE_ANIM_CALLBACK_ID:
                GrabApple();
                break;
            case WATER_SPLASH_ANIM_CALLBACK_ID:
                TriggerWaterSplash();
                break;
            case THROW_APPLE_ANIM_CALLBACK_ID:
                ThrowApple();
                break;
        }
    }

    protected virtual void OnAnimationExited(string stateID)
    {
        if (stateID == THROW_APPLE_ANIM_STATE)
        {
            TriggerGrabApple();
        }
    }
}
