using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Seasonal;

/// <summary>Changes things for the season: materials, and props that are there only then.</summary>
public sealed class SeasonalChangeController : WorldObjectBaseController
{
    [Authored]
    private List<SeasonalPropData> m_SeasonalPropDatas = [];

    [Authored]
    private List<MaterialChangeData> m_SeasonalChangeDatas = [];

    /// <summary>All that stands at a place and wears one material wears another.</summary>
    [Authored]
    private List<DressData> m_Dresses = [];

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        var season = Locator.Get<SeasonalService>()?.ActiveSeasonalID ?? SeasonalID.NONE;
        if (season <= SeasonalID.GENERIC)
        {
            return;
        }
        foreach (var props in m_SeasonalPropDatas)
        {
            props.m_SeasonalProps.ForEach(prop => IfAlive(prop)?.SetActive(props.m_SeasonalID == season));
        }
        m_Dresses.FindAll(dress => dress.m_SeasonalID == season).ForEach(Dress);
        foreach (var change in m_SeasonalChangeDatas)
        {
            if (Alive(change.m_Renderer) && change.m_SeasonalMaterials.Find(set => set.m_SeasonalID == season) is { } chosen)
            {
                change.m_Renderer.SharedMaterials = [.. chosen.m_SeasonalMaterials];
            }
        }
    }

    private static void Dress(DressData dress)
    {
        foreach (var renderer in dress.m_Places.FindAll(static place => Alive(place)).SelectMany(static place => place.GetComponentsInChildren<MeshRenderer>(true)))
        {
            renderer.SharedMaterials = renderer.SharedMaterials.ConvertAll(worn => worn == dress.m_Instead ? dress.m_Material : worn);
        }
    }

    [Serializable]
    public sealed class DressData
    {
        public SeasonalID m_SeasonalID;
        public List<SceneObject> m_Places = [];
        public Material m_Instead;
        public Material m_Material;
    }

    [Serializable]
    public sealed class SeasonalPropData
    {
        public SeasonalID m_SeasonalID;
        public List<SceneObject> m_SeasonalProps = [];
    }

    [Serializable]
    public sealed class MaterialChangeData
    {
        public Renderer m_Renderer;
        public List<SeasonalMaterialChangeData> m_SeasonalMaterials = [];
    }

    [Serializable]
    public sealed class SeasonalMaterialChangeData
    {
        public SeasonalID m_SeasonalID;
        public Material[] m_SeasonalMaterials = [];
    }
}
