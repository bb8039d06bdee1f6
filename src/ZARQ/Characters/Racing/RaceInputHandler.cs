using System;

namespace ZARQ.Racing;

/// <summary>Where the taps of a racer come from: the player's fingers, or an opponent's own head.</summary>
public class RaceInputHandler : IDisposable
{
    protected TrackMovementContext m_TrackMovementContext;

    public virtual void PrepareForRace(TrackMovementContext context) => SetTrackMovementContext(context);

    /// <summary>For a ride in the town, where one only watches and does stunts.</summary>
    public virtual void PrepareForSandboxFollow(TrackMovementContext context) => SetTrackMovementContext(context);

    public virtual void UpdateInputs(float deltaTime)
    {
    }

    public virtual void Dispose()
    {
        // The context may have been destroyed already; its event still has to be left.
        if (m_TrackMovementContext is { } context)
        {
            context.OnStateChanged -= OnTrackStateChanged;
            m_TrackMovementContext = null;
        }
    }

    /// <summary>A boost has begun that was paid for.</summary>
    public virtual void DoBoostEmptying(float duration, float rechargeTime)
    {
    }

    /// <summary>The boost goes on emptying after a jump.</summary>
    public virtual void ResumeBoostEmptying()
    {
    }

    public virtual void SetRaceStartRatio(float ratio)
    {
    }

    public virtual void SetTapUISpeedRatio(float ratio)
    {
    }

    /// <summary>In seconds.</summary>
    public virtual float GetBoostTimeLeft() => 0;

    /// <summary>Here stunts are worth it.</summary>
    public virtual void OnTrickEntered()
    {
    }

    public virtual void OnTrackStateChanged()
    {
    }

    public virtual void TriggerAccelerate() => IfAlive(m_TrackMovementContext)?.Accelerate();

    public virtual void TriggerBoost() => IfAlive(m_TrackMovementContext)?.Boost();

    public virtual void TriggerStunt() => IfAlive(m_TrackMovementContext)?.Stunt();

    private void SetTrackMovementContext(TrackMovementContext context)
    {
        m_TrackMovementContext = context;
        context.OnStateChanged += OnTrackStateChanged;
    }
}
