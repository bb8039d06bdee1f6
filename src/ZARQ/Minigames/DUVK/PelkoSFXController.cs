using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Utilities;

namespace ZARQ.Minigames.DUVK;

/// <summary>The sounds of the boat: its engine, the water around it, and crashes and jumps, which silence the engine.</summary>
public sealed class PelkoSFXController : BaseCharacterController
{
    public const string WATER_SFX_LOOP = "DUVK_WATER_LOOP";
    public const string ENGINE_SFX_LOOP = "DUVK_ENGINE_LOOP";

    private const string WaterStart = "ZARQ_DUVK_Water_START";
    private const string Water = "ZARQ_DUVK_Water_LOOP";
    private const string WaterEnd = "ZARQ_DUVK_Water_END";
    private const string Engine = "ZARQ_DUVK_Engine_LOOP";

    private static readonly string[] s_ofMoments = ["ZARQ_DUVK_HitSpin", "ZARQ_DUVK_Jump", "ZARQ_DUVK_Turn"];

    private readonly ManualUpdateTimer m_DelayTimer = new(0) { IsHandlingPauseManager = true };

    public PelkoSFXController() => Run(m_DelayTimer, OnDelayTimerDone);

    public override void Dispose()
    {
        base.Dispose();
        StopWaterSFX();
        StopEngineSFX();
    }

    public void PlayTimedEngineSFX(string clipName)
    {
        StopEngineSFX();
        if (Find(clipName) is not { } clip)
        {
            return;
        }
        AudioManager.Existing?.StopSFX(clip);
        AudioManager.Existing?.PlaySFX(clip);
        m_DelayTimer.Start(clip.Length);
    }

    public void PlayWaterSFX()
    {
        if (AudioManager.Existing is { } sounds && !sounds.IsLoopingSFXPlaying(WATER_SFX_LOOP))
        {
            sounds.PlayLoopingSFX(WATER_SFX_LOOP, WaterStart, Water, WaterEnd, 1, fadeIn: false);
        }
    }

    public void StopWaterSFX() => AudioManager.Existing?.StopLoopingSFX(WATER_SFX_LOOP, fadeOut: false);

    /// <summary>The ride begins.</summary>
    public void StartVFX()
    {
        PlayWaterSFX();
        PlayEngineLoopingSFX(fadeIn: true);
    }

    /// <summary>Lets the current sounds play on during the final film.</summary>
    public void OnOutroSFX()
    {
        foreach (var name in s_ofMoments)
        {
            if (Find(name) is { } clip)
            {
                AudioManager.Existing?.StopSFX(clip);
            }
        }
        m_DelayTimer.Stop();
        PlayWaterSFX();
        PlayEngineLoopingSFX(fadeIn: false);
    }

    [AliveOrNull]
    private static SoundClip Find(string name) => IfAlive(AudioManager.Existing?.FindSFX(name));

    private static void PlayEngineLoopingSFX(bool fadeIn)
    {
        if (AudioManager.Existing is { } sounds && !sounds.IsLoopingSFXPlaying(ENGINE_SFX_LOOP))
        {
            sounds.PlayLoopingSFX(ENGINE_SFX_LOOP, Engine, 1, fadeIn);
        }
    }

    private static void StopEngineSFX() => AudioManager.Existing?.StopLoopingSFX(ENGINE_SFX_LOOP, fadeOut: false);

    private static void OnDelayTimerDone() => PlayEngineLoopingSFX(fadeIn: false);
}
