using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The animal is up, and glad.</summary>
public class AnimalRescuePayoffBehaviour : RescuePayoffBehaviour
{
    [Authored]
    private TimelinePlayer m_AnimalRescuePayoffTimeline;

    protected override void ShowThanks() => IfAlive(m_AnimalRescuePayoffTimeline)?.Play();
}
