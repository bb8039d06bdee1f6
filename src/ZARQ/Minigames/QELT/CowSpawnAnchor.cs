using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

/// <summary>A place where a cow believes that nobody sees her. She stands there as the place does.</summary>
public class CowSpawnAnchor : SceneComponent, IDisposable
{
    /// <summary>Guests that may stand here instead of a cow.</summary>
    [Authored]
    private List<eSurpriseCameoType> m_SurpriseCameos = [];

    /// <summary>How she holds herself here: one of these triggers.</summary>
    [Authored]
    private List<string> m_IdleTriggers = [];

    protected WorldObject m_Cow;

    public IReadOnlyList<eSurpriseCameoType> SurpriseCameoTypes => m_SurpriseCameos;

    public bool IsFree => !Alive(m_Cow);

    public void SpawnCow(WorldObject cow)
    {
        m_Cow = Instantiate(cow, Transform);
        m_Cow.SceneObject.SetActive(true);
        PlaceCow();
        InitializeCow();
    }

    public virtual void Dispose()
    {
        if (Alive(m_Cow))
        {
            Destroy(m_Cow.SceneObject);
        }
        m_Cow = null;
    }

    protected virtual void InitializeCow()
    {
        if (m_IdleTriggers.Count > 0)
        {
            m_Cow.GetComponentInChildren<Animator>(true)?.SetTrigger(m_IdleTriggers.GetRandomValue(""));
        }
    }

    protected virtual void PlaceCow() => TakePlaceOf(Transform);

    protected void TakePlaceOf(Transform place)
    {
        m_Cow.Transform.SetPose(place.Position, place.Rotation);
    }
}
