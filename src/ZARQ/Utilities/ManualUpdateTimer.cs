using System;
using Roded.Utilities;

namespace ZARQ.Utilities;

/// <summary>The game's usual countdown: its owner says how much time has passed.</summary>
public sealed class ManualUpdateTimer(float time) : Timer(time)
{
    private float m_CurrentDeltaTime;

    /// <summary>The step of the last tick that counted.</summary>
    public float CurrentDeltaTime => m_CurrentDeltaTime;

    protected override float DeltaTime => m_CurrentDeltaTime;

    public void UpdateTimer(float deltaTime)
    {
        if (IsTicking)
        {
            m_CurrentDeltaTime = deltaTime;
            Tick();
        }
    }

    public override void Update()
        => throw new InvalidOperationException("[ManualUpdateTimer] An Update() has been called on a ManualUpdateTimer, this is not allowed.");
}
