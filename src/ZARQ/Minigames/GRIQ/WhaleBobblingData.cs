using System;

namespace ZARQ.Minigames.GRIQ;

/// <summary>How far a whale drifts from her place, in metres, and how fast.</summary>
[Serializable]
public struct WhaleBobblingData
{
    public float m_Left;
    public float m_Right;
    public float m_Up;
    public float m_Down;
    public float m_MinXSpeed;
    public float m_MinYSpeed;
}
