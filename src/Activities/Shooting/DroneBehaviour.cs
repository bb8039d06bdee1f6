using Engine.Assets;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A drone that juggles fruit, and drops one at each hit.</summary>
public sealed class DroneBehaviour : ItemDispenserBehaviour
{
    public const string SPEED_MULTIPLIER = "SpeedMultiplier";
    public const string START_OFFSET = "StartOffset";
    public const string SINGLE_FRUIT_ANIM_TRIGGER = "SingleFruit";

    /// <summary>The range of the speeds, so that no two drones juggle in step.</summary>
    [Authored]
    private MinMaxFloat m_DroneJuggleSpeedMultiplier = new(0.8f, 1.1f);

    [Authored]
    private MinMaxFloat m_DroneJuggleStartOffsetMultiplier = new(0, 0.5f);

    [Authored]
    private int m_FruitIndexToSpawn;

    [Authored]
    private ParticleEmitter m_HitElectricity;

    private Animator m_DroneAnimator;

    // Which has the drone's sounds.
    private CharacterShootingController _launcher;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_DroneAnimator = CurrentWorldObject?.AssetVisual is { } visual ? visual.SceneObject.GetComponentInChildren<Animator>() : null;
        if (Alive(m_DroneAnimator))
        {
            m_DroneAnimator.SetFloat(SPEED_MULTIPLIER, SharedRandom.Range(m_DroneJuggleSpeedMultiplier.Min, m_DroneJuggleSpeedMultiplier.Max));
            m_DroneAnimator.SetFloat(START_OFFSET, SharedRandom.Range(m_DroneJuggleStartOffsetMultiplier.Min, m_DroneJuggleStartOffsetMultiplier.Max));
        }
    }

    public override void DeactivateBehavior()
    {
        SetSFXOverrides(null, null);
        base.DeactivateBehavior();
    }

    public override void OnTouchBegan()
    {
        SetSFXOverrides("ZARQ_Dro_LauncherOut", "ZARQ_Dro_LauncherShoot");
        base.OnTouchBegan();
    }

    public override void OnHitByObject()
    {
        base.OnHitByObject();
        SetSFXOverrides(null, null);
        if (m_SpawnedItems.Count == 1)
        {
            IfAlive(m_DroneAnimator)?.SetTrigger(SINGLE_FRUIT_ANIM_TRIGGER);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        SetSFXOverrides(null, null);
    }

    /// <summary>How the pup's launcher sounds for now; nothing for the usual way.</summary>
    public void SetSFXOverrides(string deploySFX, string shootSFX)
    {
        // The player may have gone over to another pup since.
        Change("", "");
        _launcher = CharacterShootingState.FindLauncher(Pup);
        Change(deploySFX ?? "", shootSFX ?? "");

        void Change(string deploy, string shoot)
        {
            if (Alive(_launcher))
            {
                (_launcher.BackpackDeployedSFXOverride, _launcher.ShootSFXOverride) = (deploy, shoot);
            }
        }
    }

    protected override AssetReference GetItemToSpawn() => m_SpawnableItems.Length > 0 ? m_SpawnableItems[int.Clamp(m_FruitIndexToSpawn, 0, m_SpawnableItems.Length - 1)] : null;

    protected override Transform GetNextSpawnAnchor()
    {
        if (m_ItemAnchors.Count == 0)
        {
            return base.GetNextSpawnAnchor();
        }
        var anchor = m_ItemAnchors[0];
        m_ItemAnchors.RemoveAt(0);
        return anchor;
    }

    protected override void PlayHitVFX()
    {
        IfAlive(m_HitElectricity)?.Play();
        base.PlayHitVFX();
    }

    protected override void OnShakeTweenComplete()
    {
        base.OnShakeTweenComplete();
        IfAlive(m_HitElectricity)?.Stop();
    }
}
