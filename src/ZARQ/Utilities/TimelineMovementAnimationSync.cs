using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>Plays the walking animation of a character that a timeline moves, at the right speed and in the right direction.</summary>
public sealed class TimelineMovementAnimationSync : SceneComponent
{
    [Authored]
    private TimelinePlayer m_Timeline;

    [Authored]
    private Animator m_Animator;

    /// <summary>The animator's number that goes from 0, standing, to 1, running.</summary>
    [Authored]
    private string m_SpeedBlendKey;

    /// <summary>Metres a second at which it runs.</summary>
    [Authored]
    private float m_MaxSpeedForAnim = 2;

    private double m_LastTimelineTime;
    private Vector3 m_LastAnimPosition;

    /// <summary>From now on it walks as this one moves it.</summary>
    public void Follow(TimelinePlayer timeline)
    {
        (m_Timeline, m_LastTimelineTime) = (timeline, 0);
        ComponentEnabled = true;
    }

    protected override void OnFrame()
    {
        if (!Alive(m_Timeline) || !m_Timeline.IsPlaying)
        {
            return;
        }
        // Whoever stands on something that drives off doesn't walk.
        var position = Transform.LocalPosition;
        if (m_LastTimelineTime == 0)
        {
            m_LastAnimPosition = position;
        }
        var seconds = (float)Math.Abs(m_Timeline.Time - m_LastTimelineTime);
        if (seconds == 0)
        {
            return;
        }
        var way = position - m_LastAnimPosition;
        (m_LastTimelineTime, m_LastAnimPosition) = (m_Timeline.Time, position);
        if (!Alive(m_Animator))
        {
            return;
        }
        m_Animator.SetFloat(m_SpeedBlendKey, Maths.Clamp01(way.Length / seconds / m_MaxSpeedForAnim));
        if (way.Normalized is { LengthSquared: > 0 } forward)
        {
            Transform.Forward = IfAlive(Transform.Parent)?.DirectionToWorld(forward) ?? forward;
        }
    }
}
