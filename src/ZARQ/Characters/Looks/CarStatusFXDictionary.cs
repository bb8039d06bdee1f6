using System;
using System.Collections.Generic;
using Engine.Drawing;
using Roded.Types;

namespace ZARQ.Characters;

/// <summary>The particles and sounds when a vehicle comes to rest.</summary>
[Serializable]
public sealed class CarStatusVFXData
{
    public List<ParticleEmitter> LandingParticle = [];
    public List<string> RandomSFX = [];

    public bool IsValid => LandingParticle is { Count: > 0 };
}

[Serializable]
public sealed class CarStatusDataPair : SerializableKeyValuePair<CarStatusController.eCarStatus, CarStatusVFXData>;

/// <summary>The landing for each ground. A second one for the same ground goes to the next in the list.</summary>
[Serializable]
public sealed class CarStatusFXDictionary : EditableSerializableDictionary<CarStatusController.eCarStatus, CarStatusVFXData, CarStatusDataPair>
{
    public override void AfterRead() => AddAll(static (key, _) => key + 1);
}
