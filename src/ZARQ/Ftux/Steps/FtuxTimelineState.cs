using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Services.Core;

namespace ZARQ.Ftux;

/// <summary>Shows something, with a look from its own side if there is one.</summary>
public sealed class FtuxTimelineState : FtuxState
{
    private const string TIMER_ID = "FtuxTimelineStateTimer";
    private const float RESET_VIRTUAL_CAMERA_PRIORITY_DELAY = 1;
    private const int ShownPriority = 20;

    [Authored]
    private TimelinePlayer m_Timeline;

    [Authored]
    private VirtualCamera m_VirtualCamera;

    public override void OnBegin()
    {
        base.OnBegin();
        if (!Alive(m_Timeline))
        {
            OnEnd();
            return;
        }
        SetTouches(false);
        m_Timeline.Stopped += OnTimelineStopped;
        AtEnd(() => IfAlive(m_Timeline)?.Stopped -= OnTimelineStopped);
        m_Timeline.Play();
        if (Alive(m_VirtualCamera))
        {
            m_VirtualCamera.Priority = ShownPriority;
        }
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (isCleanUp)
        {
            TimerService.TryCleanUpTimer(TIMER_ID);
        }
        else if (Alive(m_VirtualCamera))
        {
            // The camera keeps the view for a moment longer.
            TimerService.TryStartTimer(TIMER_ID, RESET_VIRTUAL_CAMERA_PRIORITY_DELAY, RestetVirtualCameraPriority, keepPreviousCallbacks: false);
        }
    }

    private void RestetVirtualCameraPriority()
    {
        if (Alive(m_VirtualCamera))
        {
            m_VirtualCamera.Priority = 0;
        }
    }

    private void OnTimelineStopped(TimelinePlayer timeline) => OnEnd();
}
