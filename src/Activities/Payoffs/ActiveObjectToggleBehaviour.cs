using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A pup that comes near changes one thing into another, and gets treats for it.</summary>
public class ActiveObjectToggleBehaviour : WorldObjectBehavior
{
    [Authored]
    protected List<SceneObject> m_ObjectsToDisable = [];

    [Authored]
    protected List<SceneObject> m_ObjectsToEnable = [];

    [Authored]
    protected string m_SFX = "";

    [Authored]
    protected List<string> m_RandomSFXs = [];

    private TreatPayoffBehaviour m_TreatPayoffBehaviour;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_TreatPayoffBehaviour = CurrentWorldObject?.GetBehaviour<TreatPayoffBehaviour>();
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        var hasHidden = m_ObjectsToDisable.Count > 0 && m_ObjectsToDisable[0].ActiveInHierarchy;
        if (hasHidden)
        {
            m_ObjectsToDisable.ForEach(static one => one.SetActive(false));
        }
        var hasShown = m_ObjectsToEnable.Count > 0 && !m_ObjectsToEnable[0].ActiveSelf;
        if (hasShown)
        {
            m_ObjectsToEnable.ForEach(static one => one.SetActive(true));
        }
        if (!hasHidden && !hasShown)
        {
            return;
        }
        IfAlive(m_TreatPayoffBehaviour)?.TriggerBehavior();
        SFX.Play(m_SFX);
        SFX.PlayRandom(m_RandomSFXs);
    }
}
