using Engine.Objects;

namespace ZARQ.Racing;

/// <summary>How a pup races, in metres and seconds.</summary>
public sealed class CharacterRacingStats : DataAsset
{
    public float MaxVelocity = 30;

    /// <summary>Also what a boost pulls with.</summary>
    public float MaxAcceleration = 8;

    /// <summary>A tap pulls at least so much.</summary>
    public float MinAcceleration = 3;

    /// <summary>What always brakes.</summary>
    public float Deceleration = 2;

    /// <summary>A further tap adds this part of what is left: with 5 a fifth.</summary>
    public float AppliedAccelerationDivisionFactor = 5;

    /// <summary>For so long a tap pulls.</summary>
    public float EngineStopAccelerationDelay = 0.35f;

    public float BoostDuration = 4;
    public float BoostMaxVelocityAddition = 12;

    /// <summary>After a stunt in the air.</summary>
    public float LandingBoostDuration = 2;

    public float BoostCooldownDuration = 5;

    // What taps collect before the start, and what it is good for.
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
