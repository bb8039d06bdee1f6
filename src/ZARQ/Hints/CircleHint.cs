using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Hints;

public enum eCircleHintDirection
{
    RIGHT = 0,
    LEFT = 1,
}

/// <summary>A hand that presses, goes round once and lets go.</summary>
public class CircleHint : SceneComponent
{
    public const float DEFAULT_RADIUS = 225;
    public const float DEFAULT_CIRCLE_DURATION = 2;
    public const float DEFAULT_ANGLE_OFFSET = 90;
    public const string PUSH_ANIM = "Hand_Push";
    public const string UNPUSH_ANIM = "Hand_UNpush";
    public const float PUSH_ANIM_DURATION = 0.8334f;

    /// <summary>Each time it starts.</summary>
    public event Action OnHintShowAction
    {
        add { }
        remove { }
    }

    [Authored]
    protected Animator m_Animator;

    [Authored]
    protected Transform m_RotationAnchor;

    public void Initialize()
    {
    }

    public void Play(float radius, float angleOffset, float circleDuration, eCircleHintDirection direction)
    {
    }

    public void Play(Vector3 position, float radius, float angleOffset, float circleDuration, eCircleHintDirection direction)
    {
    }

    public void Stop()
    {
    }
}
