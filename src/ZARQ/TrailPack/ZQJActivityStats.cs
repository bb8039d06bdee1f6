using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The behaviour of the bikers in the town.</summary>
public sealed class ZQJActivityStats : DataAsset
{
    // Metres a second.
    [Authored]
    private float m_TravelSlowlySpeed = 4;

    /// <summary>Multiplies the speed of the bikers.</summary>
    [Authored]
    private float m_SpeedingStateMultiplier = 1.1f;

    /// <summary>As a part of the picture: so far inside they are met, and so far outside they are gone.</summary>
    [Authored]
    private float m_DetectionMargin = 0.15f;

    // Metres.
    [Authored]
    private float m_DetectionDistance = 20;

    [Authored]
    private float m_CollideDistance = 5;

    // Seconds.
    [Authored]
    private float m_CollideCooldown = 5;

    [Authored]
    private float m_HintDelay = 120;

    /// <summary>From one point of the way that is shown to the next, in metres.</summary>
    [Authored]
    private float m_HintPathThickness = 1;

    [Authored("treatRewardCount")]
    private int _treatRewardCount = 3;

    public float TravelSlowlySpeed => m_TravelSlowlySpeed;

    public float SpeedingStateMultiplier => m_SpeedingStateMultiplier;

    public float DetectionMargin => m_DetectionMargin;

    public float DetectionDistance => m_DetectionDistance;

    public float CollideDistance => m_CollideDistance;

    public float CollideCooldown => m_CollideCooldown;

    public float HintDelay => m_HintDelay;

    public float HintPathThickness => m_HintPathThickness;

    public int TreatRewardCount => _treatRewardCount;
}
