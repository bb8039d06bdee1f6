using System;
using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Utilities;

/// <summary>Moves one object from a start to an end over some time. The owner starts it, updates it in each frame and disposes it.</summary>
[Serializable]
public abstract class BaseLerp
{
    /// <summary>In seconds.</summary>
    [Authored]
    protected float m_Duration = 1;

    [Authored]
    protected Ease m_EaseType = Ease.Linear;

    protected bool m_IsLocal;
    protected float m_CurrentTime;
    protected bool m_IsDone;
    protected bool m_IsInitialized;

    /// <summary>The object that moves; null to calculate only the values.</summary>
    protected Transform m_LerpItem;

    /// <summary>Where there is one, the end is wherever it is now.</summary>
    protected Transform m_Target;

    public bool IsDone => m_IsDone;

    public bool IsInitialized => m_IsInitialized;

    public virtual void Dispose()
    {
        m_IsLocal = false;
        m_LerpItem = m_Target = null;
        m_IsInitialized = false;
    }

    /// <summary>By the clock alone: past the end a straight ease goes on beyond 1.</summary>
    public float GetEasedRatio() => m_Duration == 0 ? 1 : Eases.Evaluate(m_EaseType, m_CurrentTime / m_Duration, overshoot: 0);

    protected void Begin(Transform item, Transform target, bool isLocal)
    {
        (m_LerpItem, m_Target, m_IsLocal) = (item, target, isLocal);
        m_CurrentTime = 0;
        m_IsDone = false;
        m_IsInitialized = true;
    }

    /// <summary>Moves the time on. However long the last frame was, it ends exactly at 1.</summary>
    protected float Advance(float deltaTime)
    {
        if (!m_IsDone)
        {
            m_CurrentTime += deltaTime;
            m_IsDone = m_Duration <= m_CurrentTime;
        }
        return m_IsDone ? 1 : GetEasedRatio();
    }
}
