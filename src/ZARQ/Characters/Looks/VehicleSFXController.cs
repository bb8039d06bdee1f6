using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The motor: one sound for standing, one for going, one for slowing down.</summary>
public class VehicleSFXController : BaseCharacterController
{
    public enum eVehicleSFXState
    {
        NONE = 0,
        IDLE = 1,
        MOVE = 2,
        SLOW = 3,
    }

    /// <summary>Heard from where the vehicle is.</summary>
    [Authored]
    protected bool m_Use3DSFX;

    [Authored]
    protected bool _overrideFadeOutTime;

    /// <summary>Seconds until the sound of going is fully there.</summary>
    [Authored]
    protected float _overrideFadeOut;

    [Authored]
    protected string m_IdleSFX = "ZARQ_Car_DorvoIdle";

    /// <summary>Going has a beginning, a loop and an end.</summary>
    [Authored]
    protected bool m_IsLoopingGOSfx;

    [Authored]
    protected string m_MoveSFX = "ZARQ_Car_DorvoGo";

    [Authored]
    protected string m_LoopingStartMoveSFX = "";

    [Authored]
    protected string m_LoopingLoopMoveSFX = "";

    [Authored]
    protected string m_LoopingEndMoveSFX = "";

    [Authored]
    protected string m_SlowSFX = "ZARQ_Car_DorvoSlower";

    [Authored]
    protected string m_TreatsBoostIdleSFX = "ZARQ_Car_TreatsBoostIdle";

    [Authored]
    protected bool m_IsLoopingTreatsBoostsGOSfx;

    [Authored]
    protected string m_TreatsBoostMoveSFX = "ZARQ_Car_TreatsBoostGo";

    [Authored]
    protected string m_LoopingStartTreatsBoostMoveSFX = "";

    [Authored]
    protected string m_LoopingLoopTreatsBoostMoveSFX = "";

    [Authored]
    protected string m_LoopingEndTreatsBoostMoveSFX = "";

    [Authored]
    protected string m_TreatsBoostSlowSFX = "ZARQ_Car_TreatsBoostSlower";

    /// <summary>Another sound while some particles fly.</summary>
    [Authored]
    protected bool _sfxOnParticlePlaying;

    [Authored]
    protected List<ParticleEmitter> _particleSystems = [];

    [Authored]
    protected string _particleLoopStart;

    [Authored]
    protected string _particleLoopEnd;

    [Authored]
    protected string _particleLoopLoop;

    /// <summary>Sounds whatever the pup is doing.</summary>
    public bool BypassStateCheck
    {
        set { }
    }

    public bool ForceIdleSFX
    {
        set { }
    }

    public bool ForceMoveSFX
    {
        set { }
    }

    public bool ForceBoostSFX { get; set; }

    public bool ToggleParticleSfx
    {
        set { }
    }

    public bool IsNotPlayingMoveSFX => true;

    public void StopAllSFX(bool fadeOut)
    {
    }

    /// <summary>May sound again.</summary>
    public void Play()
    {
    }
}
