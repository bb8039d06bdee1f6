using System;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Services;

/// <summary>Lights the place one is in.</summary>
public sealed class LightingService : SerializedService
{
    public const string AMBIENT_STRENGTH_UNIFORM = "_AmbientStrength";

    [Serializable]
    public sealed class LightingData
    {
        /// <summary>None means the usual one.</summary>
        public SunLight Light;

        public float AmbientStrength = 1;
    }

    [Authored]
    private LightingData m_DefaultLightData = new();

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Lighting;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.Lighting;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.Lighting;

    public void OverrideLighting(LightingData data)
    {
    }

    public void ApplyDefaultLighting() => OverrideLighting(m_DefaultLightData);
}
