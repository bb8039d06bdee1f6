using Engine.Drawing;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>Lets a treat fly from the pup into the meter, where it is counted.</summary>
public class TreatToMeter : BaseTreatToMeter
{
    private TreatController m_TreatController;

    public bool IsSuperTreat => Alive(m_TreatController) && m_TreatController.IsSuperTreat;

    protected override TrailRenderer TrailRenderer => IfAlive(m_TreatController)?.TrailToMeter;

    protected override ParticleEmitter TrailParticles => IfAlive(m_TreatController)?.ParticlesToMeter;

    protected override Transform ToMove => Alive(m_TreatController) && m_TreatController.HasVisual ? m_TreatController.AssetAnchor.AssetObject.Transform : null;

    protected override Transform UITarget => Meter?.TreatTargetTransform;

    [AliveOrNull]
    private CounterUIHandler Meter => IfAlive(m_TreatController)?.ItemProgressionService()?.UIHandler;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_TreatController = CurrentWorldObject?.GetController<TreatController>();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_TreatController = null;
    }

    protected override void OnTreatReachedMeter()
    {
        m_CurrentPath?.Dispose();
        m_CurrentPath = null;
        if (!Alive(m_TreatController) || m_TreatController.IsCollected)
        {
            return;
        }
        var progression = m_TreatController.ItemProgressionService();
        if (Locator.Get<SandboxAreaService>()?.CurrentWorldType == World.DEBUG_WORLD)
        {
            if (Alive(progression))
            {
                progression.TreatGoingToMeter = false;
            }
            m_TreatController.DisableAllVisuals();
            return;
        }
        m_TreatController.OnCollected();
        IfAlive(progression)?.OnTreatReachedMeter(m_TreatController);
    }

    protected override Camera GetMainCamera() => Locator.Get<SandboxCameraService>()?.MainCamera;

    // The treat's own object is about to fall asleep; the visual flies on without it.
    protected override void OnPostTrigger()
    {
        Meter?.OnTreatComing();
        m_TreatController.AssetAnchor.StayLoaded = true;
        if (ToMove is { } visual && visual != Transform)
        {
            visual.SetParent(CurrentWorldObject.Transform.Parent);
        }
    }
}
