using System;

namespace ZARQ.Services;

/// <summary>The order in which services are initialized.</summary>
public enum eServiceInitializationPriority
{
    MaterialDuplicator = 0,
    ABTest = 1,
    Benchmark = 2,
    Location = 4,
    Save = 5,
    Seasonal = 6,
    SandboxArea = 7,
    Camera = 8,
    Radar = 9,
    Character = 10,
    CharacterProgression = 11,
    TouchNavigation = 12,
    Timer = 13,
    Timescale = 14,
    WorldObject = 15,
    NPCMission = 16,
    HeroMission = 17,
    Hint = 18,
    UI = 19,
    VFX = 20,
    PAUSE = 21,
    Loading = 22,
    Telemetry = 23,
    RandomBag = 24,
    SandboxTeleport = 25,
    TrophyProgression = 26,
    Ftux = 27,
    SeasonalProgression = 28,
    Lighting = 29,
}

/// <summary>In which order they have their turn in each frame.</summary>
public enum eServiceUpdatePriority
{
    MaterialDuplicator = 0,
    ABTest = 1,
    Benchmark = 2,
    Timer = 4,
    Timescale = 5,
    Lighting = 6,
    Character = 7,
    Camera = 8,
    Radar = 9,
    Location = 10,
    TouchNavigation = 11,
    WorldObject = 12,
    NPCMission = 13,
    HeroMission = 14,
    Hint = 15,
    UI = 16,
    VFX = 17,
    Ftux = 18,
    SandboxArea = 19,
    CharacterProgression = 20,
    SeasonalProgression = 21,
    TrophyProgression = 22,
    Save = 23,
    Loading = 24,
    Seasonal = 25,
    Telemetry = 26,
    RandomBag = 27,
    PAUSE = 28,
    SandboxTeleport = 29,
}

/// <summary>The order in which services are cleaned up.</summary>
public enum eServiceCleanUpPriority
{
    CharacterProgression = 0,
    SeasonalProgression = 1,
    TrophyProgression = 2,
    Character = 3,
    WorldObject = 4,
    Camera = 5,
    MaterialDuplicator = 6,
    Location = 7,
    TouchNavigation = 8,
    NPCMission = 9,
    HeroMission = 10,
    Hint = 11,
    UI = 12,
    VFX = 13,
    Ftux = 14,
    PAUSE = 15,
    Radar = 16,
    SandboxArea = 17,
    Save = 18,
    Loading = 19,
    Seasonal = 20,
    Telemetry = 21,
    RandomBag = 22,
    SandboxTeleport = 23,
    Timescale = 24,
    Lighting = 25,
    Timer = 26,
    Benchmark = 28,
    ABTest = 29,
}

public static class ServicePriorities
{
    /// <summary>The place of the same service in another order.</summary>
    public static TOrder In<TOrder>(this eServiceInitializationPriority service) where TOrder : struct, Enum => Enum.Parse<TOrder>(service.ToString());
}
