using System;
using Engine.Numbers;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.Utilities;

/// <summary>Moves a thing, straight or in an arc to one side, and can turn it where it goes.</summary>
[Serializable]
public sealed class PathLerp : BaseLerp
{
    /// <summary>The direction is taken over the time of a slow frame.</summary>
    public const float REFERENCE_DELTA_TIME = 0.033333335f;

    public const string LOCAL_OFFSET_FIELD_NAME = nameof(m_UseLocalOffset);

    /// <summary>How far aside it is at a ratio of the way; 0 at both ends for an arc.</summary>
    [Authored]
    private Curve m_OffsetCurve = new();

    /// <summary>Drawn anew at each start, so that no two arcs are alike.</summary>
    [Authored]
    private MinMaxFloat m_OffsetRandomMultiplier = new(1, 1);

    [Authored]
    private Vector3 m_WorldOffsetDirection = Vector3.Up;

    /// <summary>Aside as seen along the way instead of in the world.</summary>
    [Authored]
    private bool m_UseLocalOffset;

    [Authored]
    private Vector3 m_WorldUp = Vector3.Up;

    [Authored]
    private Vector3 m_LocalOffsetDirection = Vector3.Right;

    private Vector3 m_StartPosition;
    private Vector3 m_EndPosition;
    private float m_OffsetMultiplier = 1;
    private Vector3 m_ForwardDirection;
    private bool m_AnimateForward;

    /// <summary>-1 when it takes no time at all.</summary>
    public float CurrentRatio => m_Duration > 0 ? Maths.Clamp01(m_CurrentTime / m_Duration) : -1;

    public float Duration
    {
        get => m_Duration;
        set => m_Duration = value;
    }

    public Transform ToMove => m_LerpItem;

    public Vector3 ForwardDirection => m_ForwardDirection;

    public Vector3 EndPosition => Alive(m_Target) ? m_Target.Position : m_EndPosition;

    public void Initialize(Vector3 startPosition, Vector3 endPosition, Transform toMove, Transform target, bool animateForward, bool isLocal)
    {
        (m_StartPosition, m_EndPosition, m_AnimateForward) = (startPosition, endPosition, animateForward);
        m_OffsetMultiplier = m_OffsetRandomMultiplier.GetRandomValue();
        Begin(toMove, target, isLocal);
        UpdatePosition(0);
    }

    /// <summary>No point before it was started.</summary>
    public Vector3 UpdatePosition(float deltaTime)
    {
        if (!m_IsInitialized)
        {
            return Vector3Extensions.NaN;
        }
        var wasDone = m_IsDone;
        var ratio = Advance(deltaTime);
        var position = GetPosition(ratio);
        if (Alive(m_LerpItem))
        {
            if (m_IsLocal)
            {
                m_LerpItem.LocalPosition = position;
            }
            else
            {
                m_LerpItem.Position = position;
            }
        }
        if (ratio > 0 && !wasDone)
        {
            LookAhead(position - GetPosition(MathF.Max(ratio - REFERENCE_DELTA_TIME / m_Duration, 0)));
        }
        return position;
    }

    public Vector3 SetCurrentTime(float currentTime)
    {
        m_CurrentTime = currentTime;
        m_IsDone = false;
        return UpdatePosition(0);
    }

    /// <summary>One of the same kind that goes its own way.</summary>
    public PathLerp Copy() => (PathLerp)MemberwiseClone();

    private void LookAhead(Vector3 way)
    {
        m_ForwardDirection = way.Normalized;
        // An object that stands still keeps its direction.
        if (m_AnimateForward && Alive(m_LerpItem) && m_ForwardDirection.LengthSquared > 0)
        {
            m_LerpItem.Forward = m_ForwardDirection;
        }
    }

    private Vector3 GetPosition(float ratio)
        => Vector3.Lerp(m_StartPosition, EndPosition, ratio) + GetOffsetDirection() * (m_OffsetCurve.Evaluate(ratio) * m_OffsetMultiplier);

    private Vector3 GetOffsetDirection()
        => m_UseLocalOffset
            ? Quaternion.Look(EndPosition - m_StartPosition, m_WorldUp) * m_LocalOffsetDirection.Normalized
            : m_WorldOffsetDirection;
}
