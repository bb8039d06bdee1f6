using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Triggers other behaviours after a random time.</summary>
public class TriggerRandomTimeBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected List<WorldObjectBehavior> m_BehavioursToTrigger = [];

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_MinTime;

    [Authored]
    protected float m_MaxTime;

    [Authored]
    protected bool m_Repeat = true;

    private readonly ManualUpdateTimer m_Timer = new(0);

    public TriggerRandomTimeBehaviour() => m_TriggerOnActivate = true;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_Timer.OnDone = OnTimerDone;
        m_Timer.IsHandlingPauseManager = true;
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        m_Timer.UpdateTimer(deltaTime);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_Timer.Stop();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_Timer.Stop();
        m_Timer.OnDone = null;
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_Timer.Start(SharedRandom.Range(m_MinTime, m_MaxTime));
    }

    private void OnTimerDone()
    {
        TriggerAll(m_BehavioursToTrigger);
        // One of the behaviours that were triggered may have ended the state.
        if (m_Repeat && IsOnSameState)
        {
            TriggerBehavior();
        }
    }
}
