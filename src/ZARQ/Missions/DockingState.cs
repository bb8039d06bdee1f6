using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Missions;

/// <summary>The button flies into its slot.</summary>
public sealed class DockingState : CallToActionState
{
    [Authored, Needed]
    private TimelinePlayer m_Timeline;

    /// <summary>How much of the way it has gone. The timeline moves both.</summary>
    public float m_MovementX;

    /// <inheritdoc cref="m_MovementX"/>
    public float m_MovementY;

    private Vector3 m_StartPosition;

    public override void OnBegin()
    {
        base.OnBegin();
        if (CurrentCallToActionContext is { } context)
        {
            context.DisableCTAButton();
            context.RequestMissionSlot();
            m_StartPosition = context.CTAUIAnchor.LocalPosition;
        }
        (m_MovementX, m_MovementY) = (0, 0);
        m_Timeline.Stopped += OnTimelineStopped;
        AtEnd(() =>
        {
            IfAlive(m_Timeline)?.Stopped -= OnTimelineStopped;
            IfAlive(m_Timeline)?.Stop();
        });
        m_Timeline.Play();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (CurrentCallToActionContext?.CTAUIAnchor is { } button)
        {
            button.LocalPosition = new Vector3(m_StartPosition.X * (1 - Maths.Clamp01(m_MovementX)), m_StartPosition.Y * (1 - Maths.Clamp01(m_MovementY)), button.LocalPosition.Z);
        }
    }

    private void OnTimelineStopped(TimelinePlayer timeline)
    {
        if (CurrentCallToActionContext?.CTAUIAnchor is { } button)
        {
            (button.LocalPosition, button.LocalScale) = (button.LocalPosition with { X = 0, Y = 0 }, Vector3.One);
        }
        OnEnd();
    }
}
