using Engine.Drawing;
using Engine.Objects;
using Roded.Curves;

namespace ZARQ.Characters;

/// <summary>Bends the line under a flying vehicle, so that its end lags behind and swings.</summary>
public class LirraWinchGravity : SceneComponent
{
    /// <summary>Its last point moves.</summary>
    [Authored]
    protected BezierPath m_Path;

    [Authored]
    protected LineRenderer m_LineRenderer;

    [Authored]
    protected Transform m_FollowAnchor;

    [Authored]
    protected Transform m_WinchAnchor;

    [Authored]
    protected Transform m_WinchLookAtTarget;

    [Authored]
    protected float m_SpeedDivider = 4;

    [Authored]
    protected float m_LerpingSpeed = 0.1f;

    [Authored]
    protected float m_MaxSwing = 1;

    [Authored]
    protected float m_TurnSwayMultiplier = 1.1f;

    [Authored]
    protected float m_RightOffset;

    [Authored]
    protected float m_ForwardOffset;

    public bool AlwaysAnimate { get; set; }

    public void Initialize()
    {
    }

    public void UpdateController(float deltaTime, bool moveBezier)
    {
    }
}
