using System;
using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A baby animal that pops up out of the sand, walks off, digs itself in and can be found again.</summary>
public class BabyTurtlePayoffController : SceneComponent, IDisposable
{
    private const float REACHED_DESTINATION_THRESHOLD_SQUARED = 0.0025f;

    [Authored]
    protected Vector3 m_HiddenLocalPosition = new(0, -2, 0);

    [Authored]
    protected Vector3 m_ShownLocalPosition;

    [Authored]
    protected float m_ShowDuration = 1;

    [Authored]
    protected float m_HideDuration = 2;

    /// <summary>The part that goes up and down, while the object itself walks.</summary>
    [Authored, Needed]
    protected Transform m_VisualContainer;

    [Authored, Needed]
    protected PathAgent m_Agent;

    [Authored, Needed]
    protected Transform m_MoveToTarget;

    /// <summary>In the water, where no pup walks: from the end of its way it crawls straight on to there. Without it, it digs itself in.</summary>
    [Authored]
    protected Transform m_SwimsTo;

    /// <summary>Seconds in which it looks round before it goes.</summary>
    [Authored]
    protected float m_NavigationStartDelay;

    /// <summary>Bursts of sand, one of which is drawn.</summary>
    [Authored]
    protected List<ParticleEmitter> m_ParticleSystems = [];

    private readonly ManualUpdateTimer m_MovementTimer = new(0);
    private Vector3 m_InitialPosition;
    private Tween m_Tweener;
    private bool m_IsMoving;

    public void Initialize()
    {
        m_InitialPosition = Transform.Position;
        m_MovementTimer.OnDone = MoveTurtle;
        ResetSequence();
    }

    public virtual void Dispose()
    {
        m_Tweener?.Kill();
        m_MovementTimer.Stop();
    }

    public void PlaySequence()
    {
        m_VisualContainer.SceneObject.SetActive(true);
        MoveVisual(m_ShownLocalPosition, m_ShowDuration, () => m_MovementTimer.Start(m_NavigationStartDelay));
        IfAlive(m_ParticleSystems.GetRandomValue(null))?.Play();
    }

    public void ResetSequence()
    {
        m_Tweener?.Kill();
        m_IsMoving = false;
        Transform.Position = m_InitialPosition;
        m_VisualContainer.LocalPosition = m_HiddenLocalPosition;
        m_VisualContainer.SceneObject.SetActive(false);
        m_Agent.ComponentEnabled = false;
    }

    protected override void OnFrame()
    {
        m_MovementTimer.UpdateTimer(Clock.Delta);
        // Where the way ends before that, it has to do as well.
        if (m_IsMoving && (!m_Agent.HasPath || (m_Agent.Transform.Position - m_Agent.Destination).LengthSquared <= REACHED_DESTINATION_THRESHOLD_SQUARED))
        {
            m_IsMoving = false;
            m_ParticleSystems.ForEach(static sand => IfAlive(sand)?.Stop());
            if (Alive(m_SwimsTo))
            {
                m_Agent.ComponentEnabled = false;
                m_Tweener?.Kill();
                m_Tweener = Transform.TweenPath([m_SwimsTo.Position], Vector3.Distance(Transform.Position, m_SwimsTo.Position) / m_Agent.Speed, facesWay: true).OnCompleted(Vanish);
            }
            else
            {
                Vanish();
            }
        }
    }

    private void Vanish() => MoveVisual(m_HiddenLocalPosition, m_HideDuration, ResetSequence);

    private void MoveTurtle()
    {
        m_Agent.ComponentEnabled = true;
        m_Agent.SetDestination(m_MoveToTarget.Position);
        m_Agent.IsStopped = false;
        m_IsMoving = true;
    }

    private void MoveVisual(Vector3 to, float seconds, Action onComplete)
    {
        m_Tweener?.Kill();
        m_Tweener = m_VisualContainer.TweenLocalPosition(to, seconds).OnCompleted(onComplete);
    }
}
