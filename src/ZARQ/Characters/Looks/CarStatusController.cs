using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.Characters;

/// <summary>Mud, tar, juice and gold on a vehicle, until it has been through water.</summary>
public class CarStatusController : BaseCharacterController, IValidator
{
    public enum eCarStatus
    {
        NONE = 0,
        CLEAN = 1,
        MUDDY = 2,
        JUICY = 3,
        TAR = 4,
        SWAMPY = 5,
        GOLD = 6,
    }

    /// <summary>Those with mud in their material.</summary>
    [Authored]
    protected MeshRenderer[] m_CharacterMeshRenderers = [];

    [Authored]
    protected bool m_AllowVFXWhenNotCurrentCharacter;

    [Authored]
    protected SceneObject m_MudParticlesParent;

    [Authored]
    protected List<ParticleEmitter> m_MudParticleSystems = [];

    [Authored]
    protected SceneObject m_WaterParticlesParent;

    [Authored]
    protected List<ParticleEmitter> m_WaterParticlesSystems = [];

    [Authored]
    protected List<ParticleEmitter> m_FruitParticlesSystems = [];

    [Authored]
    protected SceneObject m_TarParticlesParent;

    [Authored]
    protected List<ParticleEmitter> m_TarParticlesSystems = [];

    [Authored]
    protected SceneObject m_SwampParticlesParent;

    [Authored]
    protected List<ParticleEmitter> m_SwampParticlesSystems = [];

    [Authored]
    protected TimelinePlayer m_SpinOutTimeline;

    [Authored]
    protected List<ParticleEmitter> m_DizzyParticleSystems = [];

    [Authored]
    protected ParticleEmitter m_StartExplosion;

    [Authored]
    protected List<ParticleEmitter> m_GlintHints = [];

    /// <summary>Sweeps over the clean vehicle.</summary>
    [Authored]
    protected Material m_GlintSheenHint;

    [Authored]
    protected CarStatusFXDictionary _carStatusFX = new();

    public eCarStatus CurrentCarStatus => eCarStatus.NONE;

    /// <summary>The splashes that fly now.</summary>
    public eCarStatus VFXType => eCarStatus.NONE;

    /// <summary>What the vehicle stands on.</summary>
    public eCarStatus CurrentStatusZone { get; set; }

    public bool AllowVFXWhenNotCurrentCharacter => m_AllowVFXWhenNotCurrentCharacter;

    /// <param name="duration">Seconds until it is clean again; 0 for ever.</param>
    public void SetCarStatus(eCarStatus status, float duration)
    {
    }

    public void RestartCarStatusDurationTimer()
    {
    }

    public void EnableMudVisualOnVehicle(bool enable, float intensity)
    {
    }

    public void SetMudColour(Color colour)
    {
    }

    public void EnableParticleSystem(eCarStatus status, bool enable, Color? colour = null, Vector3? position = null)
    {
    }

    /// <summary>Lets them fly for another ten seconds.</summary>
    public void EndParticleSystemWithTimer()
    {
    }

    /// <param name="position">Minus infinity leaves a coordinate as it is.</param>
    public void SetFXParentPosition(eCarStatus status, Vector3 position)
    {
    }

    public void DisableAllVFX()
    {
    }

    public void EnableCleaningVFXs(bool enable)
    {
    }

    public void TriggerSpinOutAnim()
    {
    }

    public void Validate(bool verbose)
    {
    }

    public object GetValue(string key) => null;
}
