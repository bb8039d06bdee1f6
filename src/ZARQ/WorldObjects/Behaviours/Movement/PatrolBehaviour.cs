using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Roded.Debugging;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Lets a thing walk from one place to the next, as long as its state lasts.</summary>
public class PatrolBehaviour : WorldObjectBehavior
{
    public const string DEVORNI_TAG = "PatrolBehaviour";

    [Authored]
    protected PathAgent m_Agent;

    /// <summary>From the last place to the first again.</summary>
    [Authored]
    protected bool m_LoopPath = true;

    [Authored]
    protected List<Transform> m_PathPoints = [];

    private int m_PathIndex = -1;
    private bool m_Patroling;

    private bool HasAgent => Alive(m_Agent) && m_Agent.ComponentEnabled;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!m_Patroling || !HasAgent || m_Agent.IsPathPending || (!m_Agent.IsStopped && m_Agent.RemainingDistance > m_Agent.StoppingDistance)
            || (m_Agent.HasPath && m_Agent.Velocity != Vector3.Zero && m_Agent.BrakesAtEnd))
        {
            return;
        }
        m_Agent.IsStopped = true;
        GoToNextPoint();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        StartPatrolling(preserveIndex: false);
        AtEnd(StopPatrolling);
    }

    /// <param name="preserveIndex">Goes on to the place after the one it was heading for.</param>
    public void StartPatrolling(bool preserveIndex)
    {
        if (!HasAgent || m_Patroling)
        {
            return;
        }
        m_PathIndex = preserveIndex ? m_PathIndex : -1;
        RestartNavAgent();
        m_Patroling = true;
        GoToNextPoint();
    }

    public void StopPatrolling()
    {
        if (m_Patroling && HasAgent)
        {
            m_Agent.IsStopped = true;
        }
        m_Patroling = false;
    }

    /// <summary>Clears the destination of the walking object.</summary>
    public void RestartNavAgent()
    {
        m_Agent.ComponentEnabled = false;
        m_Agent.ComponentEnabled = true;
    }

    private void GoToNextPoint()
    {
        m_PathIndex++;
        if (m_PathIndex >= m_PathPoints.Count)
        {
            if (!m_LoopPath || m_PathPoints.Count == 0)
            {
                StopPatrolling();
                return;
            }
            m_PathIndex = 0;
        }
        if (IfAlive(m_PathPoints[m_PathIndex]) is not { } point)
        {
            return;
        }
        if (!m_Agent.SetDestination(point.Position) && Locator.Get<TouchNavigationService>() is { } navigation)
        {
            var replacement = navigation.ProcessInvalidDestination(point.Position, m_Agent.Transform.Position);
            if (!replacement.IsNaN() && !m_Agent.SetDestination(replacement))
            {
                Devorni.LogError(DEVORNI_TAG, $"Invalid Patrol Path Point {point.SceneObject.Name} at {replacement} ");
                return;
            }
        }
        m_Agent.IsStopped = false;
    }
}
