/*
 * Answers which terrain lies over which and builds the materials for them. The lookups search
 * authored lists and return null where nothing matches. GetTerrainMaterial ranks the types, joins
 * their names into a key and takes the material from a cache that GetSingleTerrainMaterial shares;
 * SetNoiseParameters then adds the ground that a location scatters over them. After reading, each
 * list entry is named after its key.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Content;
using Engine.Drawing;
using Engine.Land;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Worlds;

namespace Tiles;

/// <summary>The order in which kinds of terrain overlap each other, and their materials.</summary>
public sealed class TileMapSettings : DataAsset, IContentHooks
{
    /// <summary>
    /// Keyed by material name and only ever added to. Types with the same short name would
    /// therefore share one material.
    /// </summary>
    private readonly Dictionary<string, Material> _materials = [];

    /// <summary>The first runs over all others.</summary>
    [Authored]
    private List<eTerrainType> m_TerrainPriorities = [];

    [Authored]
    private TerrainName[] m_TerrainNames = [];

    [Authored]
    private LiquidProperty[] m_LiquidProperties = [];

    [Authored]
    private CliffProperty m_CliffProperty = new();

    [Authored]
    private TerrainProperty[] m_TerrainProperties = [];

    [Authored]
    private Shader m_TerrainBlendShader;

    [Authored]
    private LocationProperty[] m_LocationProperties = [];

    /// <summary>Ground without a texture has the colour that it has on soft land.</summary>
    [Authored]
    private TileKinds _kinds;

    public LiquidProperty[] LiquidProperties => m_LiquidProperties;

    public CliffProperty CliffProperties => m_CliffProperty;

    public TerrainProperty[] TerrainProperties => m_TerrainProperties;

    public Shader TerrainBlendShader => m_TerrainBlendShader;

    /// <summary>-1 for a type without a rank.</summary>
    public int TerrainPriority(eTerrainType type) => m_TerrainPriorities.IndexOf(type);

    /// <summary>
    /// The first type returns itself, and a type without a rank returns the first. An empty list
    /// throws, here and in GetLowerPriority.
    /// </summary>
    public eTerrainType GetHigherPriority(eTerrainType type) => m_TerrainPriorities[Math.Max(TerrainPriority(type) - 1, 0)];

    /// <summary>
    /// The last type returns itself. One without a rank has index -1, so it gets index 0, the
    /// first.
    /// </summary>
    public eTerrainType GetLowerPriority(eTerrainType type) => m_TerrainPriorities[Math.Min(TerrainPriority(type) + 1, m_TerrainPriorities.Count - 1)];

    /// <summary>
    /// Null also serves as the sign that a type is no textured ground: GetSingleTerrainMaterial
    /// then tries the liquids, and noise blends are skipped.
    /// </summary>
    public TerrainProperty GetTerrainProperty(int terrain) => Array.Find(m_TerrainProperties, property => (int)property.TerrainType == terrain);

    public LiquidProperty GetLiquidProperty(int terrain) => Array.Find(m_LiquidProperties, property => (int)property.LiquidType == terrain);

    /// <summary>
    /// Finds the liquid from the material that GetSingleTerrainMaterial returned for it.
    /// </summary>
    public LiquidProperty GetLiquidProperty(Material material) => Array.Find(m_LiquidProperties, property => property.TileMaterial == material);

    public LocationProperty GetLocationProperty(Location location) => Array.Find(m_LocationProperties, property => property.Location == location);

    /// <summary>
    /// Falls back to the name of the enum value if there is no entry or its short name is null.
    /// </summary>
    public string GetTerrainName(eTerrainType type) => Array.Find(m_TerrainNames, name => name.TerrainType == type)?.ShortName ?? type.ToString();

    /// <summary>Also returns the second terrain that is scattered over the first in this location.</summary>
    public string GetTerrainName(int terrain, Location location, out NoiseBlend blend)
    {
        var name = GetTerrainName((eTerrainType)terrain);
        blend = GetLocationProperty(location)?.GetNoiseBlend((eTerrainType)terrain);
        // Both names go into the key, so locations with different scattered ground get different
        // materials. The blend can be returned although the name leaves it out; SetNoiseParameters
        // makes the same check and then does nothing.
        return blend is not null && GetTerrainProperty((int)blend.BlendTerrainType) is not null ? $"{name}AND{GetTerrainName(blend.BlendTerrainType)}" : name;
    }

    /// <summary>The same material for the same name; made when somebody first asks.</summary>
    public string GetOrCreateMaterial(string materialName, out Material material)
    {
        if (!_materials.TryGetValue(materialName, out material))
        {
            // Only shader and name are set here; callers set textures and colours on each request,
            // also on a material that already exists.
            _materials[materialName] = material = new Material(m_TerrainBlendShader) { Name = materialName };
        }
        return materialName;
    }

    /// <summary>The material for up to three kinds of terrain that meet.</summary>
    [AliveOrNull]
    public Material GetTerrainMaterial(Location location, params eTerrainType[] types)
    {
        // Three is the limit because the noise channel below has one component for each of three
        // types.
        if (types is not { Length: > 0 and <= 3 })
        {
            return null;
        }
        // A single type needs no mixing and may be a liquid with its own material.
        if (types is [var only])
        {
            return GetSingleTerrainMaterial(location, only);
        }
        // The lowest rank comes first, so ranked types give the same key in whatever order they
        // are passed.
        var sorted = types.OrderByDescending(TerrainPriority).ToArray();
        var blends = new NoiseBlend[sorted.Length];
        // Select runs only when Join reads the names in the next statement, and that also fills
        // blends; reading blends before then would find only nulls. Reverse puts the top rank
        // first in the name: with A ranked over B the key is Mat_Blend_ATOB.
        var names = sorted.Select((type, i) => GetTerrainName((int)type, location, out blends[i])).Reverse();
        GetOrCreateMaterial("Mat_Blend_" + string.Join("TO", names), out var material);
        // Only the first blend in the sorted order is used, as the material has one set of noise
        // parameters.
        if (Array.FindIndex(blends, static blend => blend is not null) is >= 0 and var first)
        {
            // The channel marks the type's place in the sorted order: the second of three gives
            // (0, 1, 0, 0).
            SetNoiseParameters(material, new Vector4(first == 0 ? 1 : 0, first == 1 ? 1 : 0, first == 2 ? 1 : 0, 0), blends[first]);
        }
        return material;
    }

    [AliveOrNull]
    public Material GetSingleTerrainMaterial(Location location, eTerrainType type)
    {
        if (GetTerrainProperty((int)type) is not { } property)
        {
            // Liquids bring their own authored material, outside the cache; null if the type is
            // neither ground nor liquid.
            return GetLiquidProperty((int)type)?.TileMaterial;
        }
        // The prefix differs from Mat_Blend_, which keeps single grounds and mixtures apart in the
        // cache.
        GetOrCreateMaterial("Mat_" + GetTerrainName((int)type, location, out _), out var material);
        if (Alive(property.TerrainTexture))
        {
            material.SetTexture("_MainTex", property.TerrainTexture);
        }
        else if (IfAlive(_kinds)?.Find(type.ToString()) is { } kind)
        {
            // A colour with zero alpha counts as not set, and the grass colour takes its place.
            material.SetColor("_Color", kind.Color.A > 0 ? kind.Color : kind.Grass);
        }
        return material;
    }

    /// <summary>
    /// Without a blend, or if its ground has no entry, the material stays untouched and the keyword
    /// isn't switched on.
    /// </summary>
    public void SetNoiseParameters(Material material, Vector4 channel, NoiseBlend blend)
    {
        if (blend is null || GetTerrainProperty((int)blend.BlendTerrainType) is not { } terrain)
        {
            return;
        }
        material.SetTexture("_NoiseTerrain", terrain.TerrainTexture);
        // The scattered ground keeps its own tiling, while the noise that places it has a separate
        // one from the blend.
        material.SetTextureScale("_NoiseTerrain", terrain.Tiling);
        material.SetTexture("_BlendNoise", blend.NoiseTexture);
        material.SetTextureScale("_BlendNoise", blend.NoiseTiling);
        material.SetVector("_NoiseTerrainChannel", channel);
        material.SetKeyword("HAS_NOISE_BLEND", true);
    }

    /// <summary>
    /// The interface asks for this method, but nothing has to be prepared for writing.
    /// </summary>
    void IContentHooks.BeforeWrite()
    {
    }

    // Sets the names that editor tools show in lists.
    void IContentHooks.AfterRead()
    {
        foreach (var name in m_TerrainNames)
        {
            name.Validate(name.TerrainType);
        }
        foreach (var liquid in m_LiquidProperties)
        {
            liquid.Validate(liquid.LiquidType);
        }
        foreach (var terrain in m_TerrainProperties)
        {
            terrain.Validate(terrain.TerrainType);
        }
        foreach (var location in m_LocationProperties)
        {
            location.Validate(location.Location);
            // The list may be null for a location without blends.
            foreach (var blend in location.NoiseBlends ?? [])
            {
                blend.Validate(blend.BaseTerrainType);
            }
        }
    }

    /// <summary>The base of list entries with a name.</summary>
    [Serializable]
    public abstract class NamedProperty
    {
        public string m_Name;

        /// <summary>
        /// Checks nothing; it overwrites the name with the key, so a name typed by hand doesn't
        /// last beyond the next read.
        /// </summary>
        internal void Validate(Enum key) => m_Name = key.ToString();
    }

    [Serializable]
    public class LiquidProperty : NamedProperty
    {
        public eTerrainType LiquidType = eTerrainType.Water_Sea;
        public Material TileMaterial;

        /// <summary>Only a terrain with this material has soft edges.</summary>
        public Material BlendMaterial;
        public Vector2 Tiling = new(1, 1);
        public float DeepWaterAlpha = 0.5f;

        /// <summary>How deep below its surface one drives on its ground; 0 if nobody does.</summary>
        public float DrivableDepth;
        public SceneObject WorldObject;
    }

    [Serializable]
    public class CliffProperty
    {
        public Vector2 Tiling = new(1, 1);
        public Vector2 BevelOffset = new(0.2f, -0.2f);
        public Vector2 Slope = new(0.09f, -1);
        public Material CliffMaterial;
    }

    [Serializable]
    public class TerrainProperty : NamedProperty
    {
        public eTerrainType TerrainType;
        public Texture TerrainTexture;
        public Texture BlendOverrideTexture;
        public Vector2 Tiling = new(1, 1);
        public Texture BlendTexture;

        /// <summary>Its y is how far the ground runs over others.</summary>
        public Vector2 BlendTiling = new(1, 1);

        /// <summary>
        /// The override wins while it is alive; otherwise the ground's own texture is used.
        /// </summary>
        public Texture GetBlendTexture() => Alive(BlendOverrideTexture) ? BlendOverrideTexture : TerrainTexture;
    }

    [Serializable]
    public class TerrainParticles
    {
        public Material TerrainMaterial;
        public SceneObject Prefab;
        public Material Material;
    }

    /// <summary>Ground that is sprinkled over other ground.</summary>
    [Serializable]
    public class NoiseBlend : NamedProperty
    {
        public eTerrainType BaseTerrainType = eTerrainType.None;
        public eTerrainType BlendTerrainType = eTerrainType.None;
        public Texture NoiseTexture;
        /// <summary>
        /// Starts at (0, 0), unlike the other tilings, so it has to be authored.
        /// </summary>
        public Vector2 NoiseTiling;
    }

    [Serializable]
    public class LocationProperty : NamedProperty
    {
        public Location Location = Location.Saurvale_Hub;
        public Material CliffMaterial;
        public TerrainParticles[] TerrainParticles;
        public NoiseBlend[] NoiseBlends;

        /// <summary>
        /// The first blend for this base type counts; later ones for the same type are never
        /// reached.
        /// </summary>
        public NoiseBlend GetNoiseBlend(eTerrainType type) => NoiseBlends is null ? null : Array.Find(NoiseBlends, blend => blend.BaseTerrainType == type);

        /// <summary>
        /// Matches by the ground's material, not its type, so several terrains with one material
        /// share their particles.
        /// </summary>
        public TerrainParticles GetTerrainParticles(Material material) => TerrainParticles is null ? null : Array.Find(TerrainParticles, particles => particles.TerrainMaterial == material);
    }

    [Serializable]
    public class TerrainName : NamedProperty
    {
        public eTerrainType TerrainType = eTerrainType.None;
        public string ShortName;
    }
}
