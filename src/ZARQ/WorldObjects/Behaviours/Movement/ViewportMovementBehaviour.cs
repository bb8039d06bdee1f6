using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Moves a scene past the pup, which seems to run.</summary>
public class ViewportMovementBehaviour : WorldObjectBehavior
{
    /// <summary>To the left, not towards the camera.</summary>
    [Authored]
    protected bool m_IsSideScrolling = true;

    [Authored]
    protected Transform m_WorldMovementAnchor;

    /// <summary>Metres a second.</summary>
    [Authored]
    protected float m_CurrentSpeed;

    private bool m_IsRunning;

    public float CurrentSpeed
    {
        get => m_CurrentSpeed;
        set => m_CurrentSpeed = value;
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_IsRunning && Alive(m_WorldMovementAnchor))
        {
            m_WorldMovementAnchor.LocalPosition -= (m_IsSideScrolling ? Vector3.Right : Vector3.Forward) * (m_CurrentSpeed * deltaTime);
        }
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_IsRunning = true;
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_IsRunning = false;
    }
}
