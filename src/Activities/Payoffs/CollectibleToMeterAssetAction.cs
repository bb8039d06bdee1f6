using Engine.Drawing;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Assets;

/// <summary>Gives the trail of a loaded copy to the thing that flies to a meter.</summary>
public sealed class CollectibleToMeterAssetAction : AssetAction
{
    /// <summary>Off, it takes the trail away instead.</summary>
    [Authored]
    private bool m_AssignToMeterParticle;

    [Authored]
    private CollectibleToHighscoreMeterBehaviour m_ToMeterBehaviour;

    public override void TriggerAction(BaseAssetAnchor anchor)
    {
        if (Alive(m_ToMeterBehaviour) && Alive(anchor) && anchor.AssetObject is { } placed)
        {
            m_ToMeterBehaviour.CurrentTrailParticles = m_AssignToMeterParticle ? placed.GetComponent<ParticleEmitter>() : null;
        }
    }
}
