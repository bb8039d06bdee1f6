using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A surfboard on the track that carries a pup to the end of its piece.</summary>
public sealed class RaceSurfboardBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private Transform m_SurfboardToParent;

    /// <summary>The parent of the surfboard while nobody rides.</summary>
    [Authored]
    private Transform m_DefaultParent;

    [Authored]
    private List<ParticleEmitter> m_ParticleSystems = [];

    /// <summary>Another surfboard that is shown while nobody rides.</summary>
    [Authored]
    private SceneObject m_FakeSurfboardToHide;

    private CharacterRaceController m_CurrentRaceController;

    protected internal override bool NeedsUpdates => false;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (caster.Character?.GetCharacterController<CharacterRaceController>() is not { Vehicle: { } vehicle } racer)
        {
            return;
        }
        Forget();
        PutUnder(caster.Character.Transform);
        IfAlive(m_FakeSurfboardToHide)?.SetActive(false);
        m_CurrentRaceController = racer;
        vehicle.OnCurrentTrackUpdated += OnCurrentTrackUpdated;
        m_ParticleSystems.ForEach(static spray => IfAlive(spray)?.Play());
    }

    public override void Dispose()
    {
        if (Alive(m_CurrentRaceController))
        {
            // Otherwise the surfboard would stay with the pup when the track is gone.
            PutUnder(m_DefaultParent);
        }
        Forget();
        base.Dispose();
    }

    private void OnCurrentTrackUpdated()
    {
        PutUnder(m_DefaultParent);
        IfAlive(m_FakeSurfboardToHide)?.SetActive(true);
        Forget();
        m_ParticleSystems.ForEach(static spray => IfAlive(spray)?.Stop());
    }

    private void Forget()
    {
        if (IfAlive(m_CurrentRaceController)?.Vehicle is { } vehicle)
        {
            vehicle.OnCurrentTrackUpdated -= OnCurrentTrackUpdated;
        }
        m_CurrentRaceController = null;
    }

    private void PutUnder(Transform parent)
    {
        if (Alive(m_SurfboardToParent) && Alive(parent))
        {
            m_SurfboardToParent.SetParent(parent);
            m_SurfboardToParent.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        }
    }
}
