using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.NPC;

/// <summary>One dot of a line that leads the player somewhere. It pulses when a wave passes.</summary>
public sealed class RadarWaypoint : SceneComponent
{
    /// <summary>The pulse.</summary>
    [Authored, Needed]
    private TimelinePlayer m_Timeline;

    [Authored, Needed]
    private SceneObject m_Visual;

    private bool m_IsPlaying;

    public void ActivateWaypoint()
    {
        if (!m_Visual.ActiveSelf)
        {
            m_Visual.SetActive(true);
            ResetAnimation();
        }
    }

    public void DeactivateWaypoint()
    {
        if (m_Visual.ActiveSelf)
        {
            m_Visual.SetActive(false);
            m_IsPlaying = false;
        }
    }

    public void PlayAnimation()
    {
        if (m_Visual.ActiveSelf)
        {
            ResetAnimation();
            m_IsPlaying = true;
        }
    }

    public void ResetAnimation()
    {
        m_Timeline.Play();
        m_Timeline.Time = 0;
        m_Timeline.Evaluate();
    }

    public void UpdateAnimation(float deltaTime)
    {
        if (m_IsPlaying && m_Visual.ActiveSelf)
        {
            TimelineUtility.AdvanceTimeline(m_Timeline, deltaTime, loop: false, hold: true);
        }
    }

    public void SetWaypointScale(float scale) => m_Visual.Transform.LocalScale = Vector3.One * scale;
}
