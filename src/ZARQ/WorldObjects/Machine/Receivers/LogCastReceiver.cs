using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The end or the middle of a log that pups push.</summary>
public class LogCastReceiver : WorldObjectCastReceiver
{
    [Authored]
    protected float m_ForceMultiplierRatio = 1;

    /// <summary>The log turns instead of rolling away.</summary>
    [Authored]
    protected bool m_DoRotation;

    public float ForceMultiplierRatio => m_ForceMultiplierRatio;

    public bool DoRotation => m_DoRotation;
}
