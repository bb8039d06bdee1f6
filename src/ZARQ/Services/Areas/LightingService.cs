using System;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.Services;

/// <summary>Lights the place one is in.</summary>
public sealed class LightingService : SerializedService
{
    public const string AMBIENT_STRENGTH_UNIFORM = "_AmbientStrength";

    [Serializable]
    public sealed class LightingData
    {
        /// <summary>Null for the usual light.</summary>
        public SunLight Light;

        public float AmbientStrength = 1;
    }

    [Authored]
    private LightingData m_DefaultLightData = new();

    private SunLight m_CurrentLight;
    private CharacterService m_CharacterService;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Lighting;

    public override void Initialize()
    {
        base.Initialize();
        // Areas may have been lit already.
        m_CurrentLight = Alive(m_CurrentLight) ? m_CurrentLight : m_DefaultLightData.Light;
        m_CharacterService = Locator.Get<CharacterService>();
    }

    /// <summary>The light that was there goes out, and nothing brings it back but another call.</summary>
    public void OverrideLighting(LightingData data)
    {
        IfAlive(m_CurrentLight)?.SceneObject.SetActive(false);
        m_CurrentLight = Alive(data.Light) ? data.Light : m_DefaultLightData.Light;
        IfAlive(m_CurrentLight)?.SceneObject.SetActive(true);
        Shader.SetGlobal(AMBIENT_STRENGTH_UNIFORM, data.AmbientStrength);
        if (Alive(m_CharacterService))
        {
            m_CharacterService.SetShadowsOnLateUpdate = !Alive(m_CurrentLight) || !m_CurrentLight.CastsShadows;
        }
    }

    public void ApplyDefaultLighting() => OverrideLighting(m_DefaultLightData);
}
