/*
 * Holds the choices for packing an atlas and turns them into JSON and back. Copy and CopyFrom use
 * that same JSON, so a setting is copied only if it is serialized. Shaders pass through the nested
 * converter, which writes a name and finds the shader by it again.
 */
using System;
using Engine.Drawing;
using Engine.Numbers;
using Newtonsoft.Json;

namespace Roded.Sprites;

/// <summary>
/// The values are single bits, so algorithms can be combined: BestAreaFit with BottomLeftRule is 1
/// | 8 = 9.
/// </summary>
[Flags]
public enum RodedSpritePackingAlgorithm
{
    BestAreaFit = 1,
    BestLongSideFit = 2,
    BestShortSideFit = 4,
    BottomLeftRule = 8,
}

public enum RodedSpriteShaderType
{
    PreMultipliedAlpha = 0,
    BlendAlpha = 1,
    Custom = 2,
}

public enum RodedSpriteTextureCompression
{
    Uncompressed = 0,
    Reduced16Bit = 1,
    Compressed = 2,
}

/// <summary>How pictures are put on the pages of an atlas.</summary>
[Serializable]
public sealed class RodedSpriteAtlasBuildSettings
{
    public const int DefaultMaxVerticesCount = 2;

    public RodedSpriteShaderType ShaderType = RodedSpriteShaderType.BlendAlpha;

    /// <summary>
    /// A shader is an engine object, so the text holds only its name instead of its contents.
    /// </summary>
    [JsonConverter(typeof(ShaderByName))]
    public Shader CustomShader;

    public bool FixBilinearFiltering = true;
    public int BilinearFilteringPassCount = 1;
    public float ScaleFactor = 1;
    public RodedSpritePackingAlgorithm PackAlgorithms = RodedSpritePackingAlgorithm.BottomLeftRule;
    public bool DiscardPaddedTransparency = true;
    public bool UsePvrtcExtraPadding;
    public int PvrtcExtraPadding = 9;
    public bool UseDicing;
    public bool NormalizeVertices;
    public int MaxVerticesCount = DefaultMaxVerticesCount;
    public bool DetectIdentical;
    public float ColorTolerance = 0.02f;
    public float AlphaTolerance = 0.05f;
    public bool CanCreateMultipleAtlases = true;
    public RodedSpriteTextureCompression AtlasCompression = RodedSpriteTextureCompression.Uncompressed;
    public bool UseDithering;
    public Color32 DiscardColor = new(255, 0, 255, 255);
    public Color32 DiscardColorTolerance = new(0, 0, 0, 0);

    /// <summary>Every other picture of a folder from which one is taken comes along.</summary>
    public bool AutoSyncFiles = true;

    public bool UseDiscardColor;
    public bool UseResolutionInName = true;
    public bool OverlapVertices = true;
    public bool DeleteSourceTextures;
    public bool UseSpriteGroups;
    /// <summary>
    /// Tells the builder that these settings are in use, so it doesn't overwrite them with its
    /// older fields. It is copied like the rest.
    /// </summary>
    public bool IsInitialized;

    public static string SerializeToJson(RodedSpriteAtlasBuildSettings settings) => JsonConvert.SerializeObject(settings);

    /// <summary>Settings that the text doesn't name stay as they are.</summary>
    public static void DeserializeJson(string json, RodedSpriteAtlasBuildSettings settingsToOverwrite) => JsonConvert.PopulateObject(json, settingsToOverwrite);

    public RodedSpriteAtlasBuildSettings Copy()
    {
        // The new object starts with the defaults, then CopyFrom replaces each value that the JSON
        // names.
        var copy = new RodedSpriteAtlasBuildSettings();
        copy.CopyFrom(this);
        return copy;
    }

    /// <summary>
    /// The text is complete before this object is touched, so copying settings onto themselves
    /// changes nothing.
    /// </summary>
    public void CopyFrom(RodedSpriteAtlasBuildSettings other) => DeserializeJson(SerializeToJson(other), this);

    private sealed class ShaderByName : JsonConverter<Shader>
    {
        /// <summary>
        /// A missing or destroyed shader is written as null, which ReadJson turns back into no
        /// shader.
        /// </summary>
        public override void WriteJson(JsonWriter writer, Shader value, JsonSerializer serializer) => writer.WriteValue(IfAlive(value)?.Name);

        public override Shader ReadJson(JsonReader reader, Type objectType, Shader existingValue, bool hasExistingValue, JsonSerializer serializer)
            => reader.Value is string name ? Shader.Find(name) : null;
    }
}
