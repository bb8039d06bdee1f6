/*
 * Keeps the input of an atlas build, which is the picture lists, resolutions and settings, next to
 * its results: the final size, wastage, materials, textures and atlas data. It packs nothing
 * itself. Its logic prepares the data: Initialize makes sure that there is a resolution, and
 * CheckSettingsFormat moves values from the older public fields into the settings record. Both set
 * the record's IsInitialized flag, so whichever runs first decides whether the older values are
 * taken over.
 */
using System.Collections.Generic;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;

namespace Roded.Sprites.AtlasBuilder;

/// <summary>
/// Says which pictures an atlas has, how sharp and how it is packed. "tools/content build" makes the atlas, which gets the
/// name of the builder's file.
/// </summary>
public sealed class RodedSpriteAtlasBuilder : SceneComponent, IContentHooks
{
    [Authored]
    private RodedSpriteAtlasBuilderTextureListContainer _textureInfoContainer = new();

    /// <summary>
    /// Begins with one empty group, whereas the list of resolutions is empty until Initialize fills
    /// it.
    /// </summary>
    [Authored]
    private List<RodedSpriteAtlasBuilderTextureListContainer> _textureGroupInfoContainers = [new()];

    [Authored]
    private List<AtlasBuilderResolution> _resolutions = [];

    // Where settings stood before they had a record of their own; read once.
    public RodedSpriteShaderType ShaderType = RodedSpriteShaderType.BlendAlpha;
    /// <summary>
    /// The older fields have the same defaults as the settings record, so a builder on which none
    /// was changed hands over just the defaults.
    /// </summary>
    public Shader CustomShader;
    public bool FixBilinearFiltering = true;
    public int BilinearFilteringPassCount = 1;
    public float ScaleFactor = 1;
    public RodedSpritePackingAlgorithm PackAlgorithms = RodedSpritePackingAlgorithm.BottomLeftRule;
    public bool UsePvrtcExtraPadding;
    public int PvrtcExtraPadding = 9;
    public bool UseDicing;
    public bool NormalizeVertices;
    public int MaxVerticesCount = RodedSpriteAtlasBuildSettings.DefaultMaxVerticesCount;
    public bool DetectIdentical;
    public float ColorTolerance = 0.02f;
    public float AlphaTolerance = 0.05f;
    public bool CanCreateMultipleAtlases = true;
    public RodedSpriteTextureCompression AtlasCompression = RodedSpriteTextureCompression.Uncompressed;
    public bool AutoSyncFiles = true;
    public bool UseResolutionInName = true;

    /// <summary>
    /// This record is what counts once its IsInitialized is set; from then on, changes to the older
    /// fields above have no effect on it.
    /// </summary>
    [Authored]
    private RodedSpriteAtlasBuildSettings _settings = new();

    [Authored]
    private int _finalAtlasWidth;

    [Authored]
    private int _finalAtlasHeight;

    [Authored]
    private float _finalAtlasWastage;

    [Authored]
    private RodedSpriteAtlasData _atlasData;

    public Material[] AtlasMaterials;
    public Texture[] AtlasTextures;

    public RodedSpriteAtlasBuilderTextureListContainer TextureInfoContainer => _textureInfoContainer;

    public List<RodedSpriteAtlasBuilderTextureListContainer> TextureGroupInfoContainers => _textureGroupInfoContainers;

    public List<AtlasBuilderResolution> Resolutions => _resolutions;

    public RodedSpriteAtlasBuildSettings Settings => _settings;

    public int FinalAtlasWidth
    {
        get => _finalAtlasWidth;
        set => _finalAtlasWidth = value;
    }

    public int FinalAtlasHeight
    {
        get => _finalAtlasHeight;
        set => _finalAtlasHeight = value;
    }

    /// <summary>In percent.</summary>
    public float FinalAtlasWastage
    {
        get => _finalAtlasWastage;
        set => _finalAtlasWastage = value;
    }

    /// <summary>The atlas that this builder makes.</summary>
    public RodedSpriteAtlasData AtlasData
    {
        get => _atlasData;
        set => _atlasData = value;
    }

    /// <summary>
    /// Counts the textures, not the materials, and gives 0 while no array is set.
    /// </summary>
    public int NumberOfAtlases => AtlasTextures?.Length ?? 0;

    /// <summary>Adds the usual resolution if there is none.</summary>
    public void Initialize()
    {
        // Resolutions that are already there are kept, so a second call adds nothing.
        if (_resolutions.Count == 0)
        {
            _resolutions.Add(new AtlasBuilderResolution());
        }
        // This also closes the way for CheckSettingsFormat. For a builder that still has its
        // values in the older fields, that method must run first, or they are not taken over.
        _settings.IsInitialized = true;
    }

    /// <summary>Takes the settings over from where they stood before, once.</summary>
    public void CheckSettingsFormat()
    {
        // Without this check, each write would put the older values over settings that were
        // changed since.
        if (_settings.IsInitialized)
        {
            return;
        }
        (_settings.ShaderType, _settings.CustomShader) = (ShaderType, CustomShader);
        (_settings.FixBilinearFiltering, _settings.BilinearFilteringPassCount) = (FixBilinearFiltering, BilinearFilteringPassCount);
        (_settings.ScaleFactor, _settings.PackAlgorithms) = (ScaleFactor, PackAlgorithms);
        (_settings.UsePvrtcExtraPadding, _settings.PvrtcExtraPadding) = (UsePvrtcExtraPadding, PvrtcExtraPadding);
        (_settings.UseDicing, _settings.NormalizeVertices, _settings.MaxVerticesCount) = (UseDicing, NormalizeVertices, MaxVerticesCount);
        (_settings.DetectIdentical, _settings.ColorTolerance, _settings.AlphaTolerance) = (DetectIdentical, ColorTolerance, AlphaTolerance);
        (_settings.CanCreateMultipleAtlases, _settings.AtlasCompression) = (CanCreateMultipleAtlases, AtlasCompression);
        (_settings.AutoSyncFiles, _settings.UseResolutionInName) = (AutoSyncFiles, UseResolutionInName);
        // Settings with no older field, such as UseDithering, DiscardColor and UseSpriteGroups,
        // keep what they have. A field that is added to both places needs its own assignment
        // above.
        _settings.IsInitialized = true;
    }

    /// <summary>
    /// Moves the values before the builder is written, so the record goes out filled and with its
    /// flag set. Later calls return at once.
    /// </summary>
    public void BeforeWrite() => CheckSettingsFormat();
}
