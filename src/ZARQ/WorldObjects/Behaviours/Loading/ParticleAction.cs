/*
 * Starts the particles of an anchor's copy, recolours them where a recolouring behaviour is set,
 * and adds them to a particle behaviour or removes them from it. When m_UnloadOnParticleOver is
 * set, TriggerAction remembers the emitter, and UpdateAction watches it until it has played out
 * and then unloads the anchor. CleanAction ends the watch.
 */
using Engine.Drawing;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Assets;

/// <summary>Plays the copy's particles, and takes it away when they are over. Only for anchors that place when their owner says so.</summary>
public sealed class ParticleAction : AssetAction
{
    [Authored]
    private bool m_PlayParticle = true;

    [Authored]
    private bool m_UnloadOnParticleOver;

    [Authored]
    private WorldObjectParticleBehaviour m_ParticleBehaviour;

    [Authored]
    private bool m_AddToBehaviour;

    [Authored]
    private bool m_RemoveFromBehaviour;

    [Authored]
    private WorldObjectRecolorByCharacterDefinitionBehaviour _recolorBehavior;

    private ParticleEmitter _particleSystem;
    private bool _didStartPlaying;

    public override void TriggerAction(BaseAssetAnchor anchor)
    {
        if (!Alive(anchor) || anchor is not LocalAssetAnchor { ParticleSystem: { } particles })
        {
            return;
        }
        IfAlive(_recolorBehavior)?.CreateRecolorable([], [], [particles], useDragonFXColor: true);
        if (m_PlayParticle)
        {
            particles.Play();
        }
        if (m_UnloadOnParticleOver)
        {
            (_particleSystem, _didStartPlaying) = (particles, false);
        }
        // Adding goes before removing when both are switched on.
        if (Alive(m_ParticleBehaviour) && m_AddToBehaviour)
        {
            m_ParticleBehaviour.AddParticleSystem(particles);
        }
        else if (Alive(m_ParticleBehaviour) && m_RemoveFromBehaviour)
        {
            m_ParticleBehaviour.RemoveParticleSystem(particles);
        }
    }

    public override void UpdateAction(BaseAssetAnchor anchor, float deltaTime)
    {
        if (!Alive(_particleSystem))
        {
            return;
        }
        var isAlive = _particleSystem.GetComponentsInChildren<ParticleEmitter>().Exists(static particles => particles.IsAlive);
        _didStartPlaying |= isAlive;
        // An emitter may not be alive yet right after Play, so its end counts only once it has
        // been seen alive: readings of false, true, false unload at the third.
        if (_didStartPlaying && !isAlive)
        {
            // Forgotten first, so that later updates don't unload the anchor again.
            _particleSystem = null;
            anchor.DoUnload();
        }
    }

    public override void CleanAction(BaseAssetAnchor anchor) => _particleSystem = null;
}
