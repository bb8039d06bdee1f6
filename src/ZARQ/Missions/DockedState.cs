using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Missions;

/// <summary>Kestan waits in his slot. Now and then he wiggles.</summary>
public sealed class DockedState : CallToActionState
{
    [Authored, Needed]
    private TimelinePlayer m_Timeline;

    public override void OnBegin()
    {
        base.OnBegin();
        CurrentCallToActionContext?.EnableCTAButton();
        AtEnd(() => IfAlive(m_Timeline)?.Stop());
    }

    public void PlayHint() => m_Timeline.Play();
}
