using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.WorldObjects;

public enum eBoulderType
{
    LAVA = 0,
    GREEN = 1,
    PURPLE = 2,
    GOLD = 3,
}

public enum eBoulderSpeed
{
    SLOW = 0,
    MEDIUM = 1,
    FAST = 2,
}

/// <summary>The boulders of a lane, as chances from 0 to 1.</summary>
[Serializable]
public sealed class LaneRule
{
    public float SpawnChance = 0.6f;
    public float LavaChance = 0.25f;

    /// <summary>The part of green ones among those that aren't of lava. The rest is gold.</summary>
    public float GreenChance = 0.45f;

    public float PurpleChance = 0.3f;

    /// <summary>The part of medium speed. The rest is fast.</summary>
    public float MediumSpeedChance = 0.6f;

    public float SlowChance = 0.2f;
}

/// <summary>From its time on a wave comes at each interval, with a rule for each lane.</summary>
[Serializable]
public sealed class SpawnRule
{
    public float StartTime;
    public float SpawnInterval = 1;
    public LaneRule[] LaneRules = [];

    /// <summary>The last wave that has come.</summary>
    [NonSerialized]
    public int CurrentSpawn = -1;
}

/// <summary>How a shooting gallery goes, second by second.</summary>
public sealed class ShootingGalleryData : DataAsset
{
    public const float DEFAULT_DURATION = 30;
    public const float DEFAULT_WARNING_END_TIME = 5;
    public const float LANDING_ANIMATION_DURATION = 0.2f;
    public const float SLOW_BOULDER_DEFAULT_DURATION = 4;
    public const float MEDIUM_BOULDER_DEFAULT_DURATION = 3;
    public const float FAST_BOULDER_DEFAULT_DURATION = 2;

    [Authored]
    private float m_GameplayDuration = DEFAULT_DURATION;

    /// <summary>The seconds before the end in which no new boulder comes.</summary>
    [Authored]
    private float m_WarningEndTime = DEFAULT_WARNING_END_TIME;

    // Seconds down a lane.
    [Authored]
    private float m_SlowBoulderDuration = SLOW_BOULDER_DEFAULT_DURATION;

    [Authored]
    private float m_MediumBoulderDuration = MEDIUM_BOULDER_DEFAULT_DURATION;

    [Authored]
    private float m_FastBoulderDuration = FAST_BOULDER_DEFAULT_DURATION;

    [Authored]
    private AssetReference _lavaBoulder;

    [Authored]
    private AssetReference _greenBoulder;

    [Authored]
    private AssetReference _purpleBoulder;

    [Authored]
    private AssetReference _goldBoulder;

    /// <summary>The earliest first.</summary>
    [Authored]
    private SpawnRule[] m_SpawningRules = [];

    public float GameplayDuration => m_GameplayDuration;

    public float WarningEndTime => m_WarningEndTime;

    /// <summary>The latest that has begun, or null.</summary>
    public SpawnRule GetSpawnRule(float time) => Array.FindLast(m_SpawningRules, rule => rule.StartTime <= time);

    public void ResetSpawnCounts() => Array.ForEach(m_SpawningRules, static rule => rule.CurrentSpawn = -1);

    public float BoulderDuration(eBoulderSpeed speed) => LANDING_ANIMATION_DURATION + speed switch
    {
        eBoulderSpeed.SLOW => m_SlowBoulderDuration,
        eBoulderSpeed.MEDIUM => m_MediumBoulderDuration,
        eBoulderSpeed.FAST => m_FastBoulderDuration,
        _ => 0,
    };

    public AssetReference BoulderReference(eBoulderType type) => type switch
    {
        eBoulderType.LAVA => _lavaBoulder,
        eBoulderType.GREEN => _greenBoulder,
        eBoulderType.PURPLE => _purpleBoulder,
        eBoulderType.GOLD => _goldBoulder,
        _ => null,
    };
}

/// <summary>Chooses the next boulders at random.</summary>
public sealed class ShootingGalleryBoulderSpawner(ShootingGalleryData data) : IDisposable
{
    public readonly record struct sSpawnParameter(eBoulderType BoulderType, eBoulderSpeed BoulderSpeed, int LaneIndex);

    private readonly List<sSpawnParameter> m_CurrentSpawnParameters = [];
    private ShootingGalleryData m_SpawnData = data;

    public void StartSpawner() => IfAlive(m_SpawnData)?.ResetSpawnCounts();

    /// <summary>The boulders that are due at this time; the list is used again. A wave whose time was missed is left out.</summary>
    public List<sSpawnParameter> UpdateSpawner(float time)
    {
        m_CurrentSpawnParameters.Clear();
        if (IfAlive(m_SpawnData)?.GetSpawnRule(time) is not { } rule)
        {
            return m_CurrentSpawnParameters;
        }
        if (rule.SpawnInterval <= 0)
        {
            Devorni.LogError("Invalid spawn interval. Will not spawn.");
            return m_CurrentSpawnParameters;
        }
        var wave = (int)MathF.Floor((time - rule.StartTime) / rule.SpawnInterval);
        if (rule.CurrentSpawn >= wave)
        {
            return m_CurrentSpawnParameters;
        }
        rule.CurrentSpawn = wave;
        for (var lane = 0; lane < rule.LaneRules.Length; lane++)
        {
            var chances = rule.LaneRules[lane];
            if (Roll() < chances.SpawnChance)
            {
                m_CurrentSpawnParameters.Add(new sSpawnParameter(ChooseType(chances), ChooseSpeed(chances), lane));
            }
        }
        return m_CurrentSpawnParameters;
    }

    public void Dispose()
    {
        m_SpawnData = null;
        m_CurrentSpawnParameters.Clear();
    }

    private static float Roll() => SharedRandom.Range(0f, 1f);

    private static eBoulderType ChooseType(LaneRule chances)
    {
        if (chances.LavaChance >= Roll())
        {
            return eBoulderType.LAVA;
        }
        var rolled = Roll();
        return rolled <= chances.GreenChance ? eBoulderType.GREEN : rolled <= chances.GreenChance + chances.PurpleChance ? eBoulderType.PURPLE : eBoulderType.GOLD;
    }

    private static eBoulderSpeed ChooseSpeed(LaneRule chances)
    {
        var rolled = Roll();
        return rolled <= chances.SlowChance ? eBoulderSpeed.SLOW : rolled <= chances.SlowChance + chances.MediumSpeedChance ? eBoulderSpeed.MEDIUM : eBoulderSpeed.FAST;
    }
}
