using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.Characters;

public enum eTrailVFXType
{
    None = -1,
    RegularTreat = 0,
    SeasonalTreat = 1,
    GoldPile = 2,
}

/// <summary>The effect for one kind of trail.</summary>
[Serializable]
public sealed class TrailVFXData
{
    public Transform m_Transform;
    public Animator m_TrailVFXAnimator;
    public List<ParticleEmitter> _trailVFXParticles = [];
    public string m_TreatBuffTriggerName;
}

[Serializable]
public sealed class TrailVFXTypeToDataPair : SerializableKeyValuePair<eTrailVFXType, TrailVFXData>;

/// <summary>The trail for each treat. A second one for the same treat goes to the next in the list.</summary>
[Serializable]
public sealed class TrailVFXDictionary : EditableSerializableDictionary<eTrailVFXType, TrailVFXData, TrailVFXTypeToDataPair>
{
    public override void AfterRead() => AddAll(static (key, _) => key + 1);

    /// <summary>Null when the pup has none of this kind.</summary>
    public TrailVFXData Find(eTrailVFXType type) => TryGetValue(type, out var trail) ? trail : null;
}
