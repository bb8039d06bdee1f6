using Engine.Objects;

namespace ZARQ.Racing;

/// <summary>How a pup races, in metres and seconds.</summary>
public sealed class CharacterRacingStats : DataAsset
{
    public float MaxVelocity = 30;

    /// <summary>Also the acceleration of a boost.</summary>
    public float MaxAcceleration = 8;

    /// <summary>A tap pulls at least so much.</summary>
    public float MinAcceleration = 3;

    /// <summary>The constant loss of speed.</summary>
    public float Deceleration = 2;

    /// <summary>Each further tap adds the rest of the acceleration divided by this number.</summary>
    public float AppliedAccelerationDivisionFactor = 5;

    /// <summary>In seconds: the time for which a tap accelerates.</summary>
    public float EngineStopAccelerationDelay = 0.35f;

    public float BoostDuration = 4;
    public float BoostMaxVelocityAddition = 12;

    /// <summary>After a stunt in the air.</summary>
    public float LandingBoostDuration = 2;

    public float BoostCooldownDuration = 5;

    // The meter that taps fill before the start, for the first boost.
    public float TapsToMaxMeter = 20;
    public float MinTapsForBoost = 1;
    public float MeterDecreaseRate = 6;
    public float MeterIncreaseRate = 3;
    public float InitialBoostMaxDuration = 4;

    /// <summary>A ride in the town begins with this part of <see cref="AutopilotMinimumVelocity"/>.</summary>
    public float SandboxStartVelocityRatio = 0.5f;

    public float AutopilotMinimumVelocity = 25;
    public float AutopilotAcceleration = 5;

    public float MaxBoostedVelocity => MaxVelocity + BoostMaxVelocityAddition;
}
