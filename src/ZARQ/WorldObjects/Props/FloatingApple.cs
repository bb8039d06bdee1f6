using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>An apple in a tub, which goes under when somebody bites at it and comes up again.</summary>
public class FloatingApple : SceneComponent
{
    [Authored]
    protected TimelinePlayer m_HoverTimeline;

    [Authored]
    protected TimelinePlayer m_MovementTimeline;

    [Authored]
    protected TimelineAsset m_SinkTimelineAsset;

    [Authored]
    protected TimelineAsset m_ResurfaceTimelineAsset;

    public bool IsSunk { get; private set; }

    /// <summary>No two bob in step.</summary>
    public void TriggerHover()
    {
        if (Alive(m_HoverTimeline))
        {
            m_HoverTimeline.InitialTime = SharedRandom.Value * m_HoverTimeline.Duration;
            m_HoverTimeline.Play();
        }
    }

    public void TriggerSinkAnim()
    {
        IsSunk = true;
        IfAlive(m_MovementTimeline)?.Play(m_SinkTimelineAsset);
    }

    public void TriggerResurfaceAnim()
    {
        if (IsSunk)
        {
            IsSunk = false;
            IfAlive(m_MovementTimeline)?.Play(m_ResurfaceTimelineAsset);
        }
    }

    public void UpdateTimelines(float deltaTime)
    {
        TimelineUtility.AdvanceTimeline(m_MovementTimeline, deltaTime, loop: false, hold: false);
        TimelineUtility.AdvanceTimeline(m_HoverTimeline, deltaTime, loop: true, hold: false);
    }
}
