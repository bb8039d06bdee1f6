using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <param name="normalizedValue">From 0 to 1.</param>
/// <param name="isReversing">It is on its way back to 0.</param>
public delegate void MetronomeAction(float normalizedValue, bool isReversing);

/// <summary>
/// A value that swings evenly from 0 to 1 and back, like an arm that shows when to tap. Others read it, and are told when it turns or is
/// triggered.
/// </summary>
public class MetronomeBehaviour : WorldObjectBehavior
{
    /// <summary>Seconds that the first swing is ahead.</summary>
    [Authored]
    protected float m_InitialTime;

    /// <summary>Seconds from one end to the other.</summary>
    [Authored]
    protected float m_OneWayDuration = 1;

    [Authored]
    protected bool m_InitiallyReversing;

    /// <summary>Begins anew with the state; otherwise it may go on where it was.</summary>
    [Authored]
    protected bool m_StartOnActivateBehaviour = true;

    [Authored]
    protected bool m_ResumeOnActivateBehaviour;

    [Authored]
    protected bool m_StopOnDeactivateBehaviour = true;

    [Authored]
    protected bool m_PauseOnDeactivateBehaviour;

    /// <summary>Each trigger pauses the metronome or lets it go on.</summary>
    [Authored]
    protected bool m_PauseOrResumeOnTriggerBehaviour;

    protected bool m_IsReversing;
    protected ManualUpdateTimer m_MetronomeTimer;

    private MetronomeAction m_OnMetronomeUpdate;
    private MetronomeAction m_OnMetronomeReverseDirection;
    private MetronomeAction m_OnMetronomeTrigger;

    public event MetronomeAction MetronomeUpdateEvent { add => Handlers.AddOnce(ref m_OnMetronomeUpdate, value); remove => m_OnMetronomeUpdate -= value; }

    public event MetronomeAction MetronomeReverseDirectionEvent { add => Handlers.AddOnce(ref m_OnMetronomeReverseDirection, value); remove => m_OnMetronomeReverseDirection -= value; }

    public event MetronomeAction MetronomeTriggerEvent { add => Handlers.AddOnce(ref m_OnMetronomeTrigger, value); remove => m_OnMetronomeTrigger -= value; }

    public bool IsReversing => m_IsReversing;

    /// <summary>The current time in seconds.</summary>
    public float TimeValue => m_MetronomeTimer is not { } timer ? 0 : m_IsReversing ? timer.TimeLeft : timer.TimeSpent;

    public float NormalizedTimeValue => m_OneWayDuration > 0 ? TimeValue / m_OneWayDuration : 0;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_MetronomeTimer = new ManualUpdateTimer(m_OneWayDuration) { IsHandlingPauseManager = true };
        m_MetronomeTimer.OnDone += OnMetronomeTimerDone;
        m_IsReversing = m_InitiallyReversing;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_StartOnActivateBehaviour)
        {
            StartTimer();
        }
        else if (m_ResumeOnActivateBehaviour)
        {
            ResumeTimer();
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        m_MetronomeTimer?.UpdateTimer(deltaTime);
        m_OnMetronomeUpdate?.Invoke(NormalizedTimeValue, m_IsReversing);
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_PauseOrResumeOnTriggerBehaviour && m_MetronomeTimer is { } timer)
        {
            if (timer.IsStarted && !timer.IsPaused)
            {
                PauseTimer();
            }
            else
            {
                ResumeTimer();
            }
        }
        m_OnMetronomeTrigger?.Invoke(NormalizedTimeValue, m_IsReversing);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_StopOnDeactivateBehaviour)
        {
            StopTimer();
        }
        else if (m_PauseOnDeactivateBehaviour)
        {
            PauseTimer();
        }
    }

    public void StartTimer()
    {
        m_IsReversing = m_InitiallyReversing;
        m_MetronomeTimer?.Start();
        m_MetronomeTimer?.UpdateTimer(m_InitialTime);
    }

    public void ResumeTimer()
    {
        if (m_MetronomeTimer is { IsStarted: true } timer)
        {
            timer.Resume();
        }
        else
        {
            StartTimer();
        }
    }

    public void PauseTimer() => m_MetronomeTimer?.Pause();

    public void StopTimer() => m_MetronomeTimer?.Stop();

    protected virtual void OnMetronomeTimerDone()
    {
        m_IsReversing = !m_IsReversing;
        m_MetronomeTimer.Start();
        m_OnMetronomeReverseDirection?.Invoke(NormalizedTimeValue, m_IsReversing);
    }
}
