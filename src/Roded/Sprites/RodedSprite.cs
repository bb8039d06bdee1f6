/*
 * Turns an atlas and a picture name into something visible. Setters and Refresh lead to Build,
 * where PreBuild picks the SpriteData from the chosen resolution, BuildMesh fills the mesh,
 * UpdateColors tints it and UpdateMaterial fetches the page's material, at once or after a
 * download. UpdateMaterialReceived then puts that on the renderer or the canvas image. Changes of
 * atlas or name before OnCreated are just stored. The cached resolution must be dropped whenever
 * the atlas or the screen scale changes.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Content;
using Engine.Device;
using Engine.Drawing;
using Engine.Frame;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Debugging;
using Roded.FrameHooks;

namespace Roded.Sprites;

/// <summary>
/// Shows a picture of an atlas by its name. In space it is a small mesh of the picture's size; beside an <see cref="Image"/> on a canvas
/// it fills that.
/// </summary>
public class RodedSprite : SceneComponent, IContentHooks
{
    /// <summary>The sharpness of a screen that shows a picture in its own size.</summary>
    public const float DefaultDpi = 132;

    public const float DefaultScreenScale = 1;

    private const string SmallSharpModel = "iPhone4";

    /// <summary>
    /// Shaders already found by name, shared by all sprites whose materials come from bundles.
    /// </summary>
    private static readonly Dictionary<string, Shader> s_shaderMap = [];
    private static float s_customScreenScale = -1;

    /// <summary>Whether it shows the atlas's own material, and none that was set from outside.</summary>
    [NotAuthored]
    protected bool UsingOriginalMaterial = true;

    /// <summary>
    /// Null when the chosen resolution lacks the picture, which makes Build stop early.
    /// </summary>
    [NotAuthored]
    protected SpriteData CurrentSpriteData;

    /// <summary>
    /// Belongs together with CurrentLoadedMaterial: GetMaterialAsync looks again if the path
    /// differs or the material is gone.
    /// </summary>
    [NotAuthored]
    protected string CurrentMaterialPath;

    [NotAuthored]
    protected Material CurrentLoadedMaterial;

    /// <summary>
    /// Callbacks that wait for the running download; MaterialLoadCompleted empties the list.
    /// </summary>
    private readonly List<Action<Material>> _onMaterialLoaded = [];
    private RodedSpriteAtlasData _atlasData;
    private Color _color = Color.White;
    private float _alpha = 1;
    private string _currentSprite = "";

    // From the time when pictures had numbers instead of names; -1 since then.
    [Authored]
    private int _spriteId = -1;

    private bool _useVertexColor = true;
    private Bundle _sourceBundle;
    private Mesh _mesh;
    /// <summary>
    /// One entry for each vertex. It stays null without vertex colours, and then UpdateColors
    /// leaves the mesh alone.
    /// </summary>
    private Color32[] _meshColors;
    private AtlasDataResolution _resolution;
    private MeshRenderer _meshRenderer;
    private Image _image;
    private bool _isCreated;
    private bool _isDestroyed;
    /// <summary>
    /// True from the end of a download until ReleaseAsset, even if the download gave no material,
    /// because the reference must still be released.
    /// </summary>
    private bool _addressableLoaded;
    private bool _addressableLoading;
    private bool _addressableUnloadRequested;
    private bool _delayOneFrameActive;
    private AssetReference _materialReference;

    /// <summary>Pixels for each unit of the interface. A change updates all sprites.</summary>
    public static float ScreenScale
    {
        // A scale that was set wins. Otherwise a screen of 264 dpi gives 264 / 132 = 2, except on
        // the one model that is fixed at 1.
        get => s_customScreenScale > 0 ? s_customScreenScale
            : DeviceFacts.Model.Contains(SmallSharpModel, StringComparison.OrdinalIgnoreCase) ? DefaultScreenScale
            : Window.Dpi / DefaultDpi;
        set
        {
            // Zero and negative numbers are ignored, so this setter can't bring back the device's
            // own scale; Forget does that.
            if (value > 0 && value != s_customScreenScale)
            {
                s_customScreenScale = value;
                // Those that were never switched on choose for themselves later.
                foreach (var sprite in Scenes.FindComponents<RodedSprite>(includeInactive: true).Where(static sprite => sprite._isCreated))
                {
                    sprite.Refresh(true, false);
                }
            }
        }
    }

    [Authored]
    public RodedSpriteAtlasData AtlasData
    {
        get => _atlasData;
        set
        {
            if (_atlasData != value)
            {
                (_atlasData, _resolution) = (value, null);
                // The name is kept if the new atlas has it; otherwise PreBuild takes the first
                // picture.
                BuildIfCreated(true);
            }
        }
    }

    [Authored]
    public string CurrentSprite
    {
        get => _currentSprite;
        set
        {
            if (_currentSprite != value)
            {
                _currentSprite = value;
                if (_isCreated)
                {
                    // No check for a foreign material here: UsingOriginalMaterial keeps its last
                    // value.
                    Refresh(false, false);
                }
            }
        }
    }

    [Authored]
    public Color Color
    {
        get => _color;
        set
        {
            if (_color != value)
            {
                (_color, _alpha) = (value, value.A);
                SetAlpha(_alpha);
                // SetAlpha updates the colours just while the app runs, so this call is what shows
                // the new colour at other times.
                UpdateColors();
            }
        }
    }

    [Authored]
    public float Alpha
    {
        get => _alpha;
        set => SetAlpha(_alpha = value);
    }

    [Authored]
    public bool UseVertexColor
    {
        get => _useVertexColor;
        set
        {
            if (_useVertexColor != value)
            {
                _useVertexColor = value;
                if (_isCreated)
                {
                    // The old mesh may still carry vertex colours; a new one starts without them.
                    Clean();
                    Build(true, false);
                }
            }
        }
    }

    /// <summary>The place of its picture among the atlas's names. Numbers that the atlas lacks change nothing.</summary>
    public int SpriteId
    {
        get => Alive(_atlasData) ? GetSpriteIdFromName(_currentSprite) : -1;
        set
        {
            // Goes through CurrentSprite, so a number that leads to the name already shown causes
            // no rebuild.
            if (Alive(_atlasData) && value >= 0 && value < _atlasData.SpriteCount)
            {
                CurrentSprite = _atlasData.Sprites[value];
            }
        }
    }

    /// <summary>Where its material is looked for, when the atlas was downloaded.</summary>
    public Bundle SourceBundle
    {
        get => _sourceBundle;
        set => _sourceBundle = value;
    }

    /// <summary>Null on a canvas.</summary>
    [AliveOrNull]
    public MeshRenderer MeshRenderer => IfAlive(_meshRenderer = Alive(_meshRenderer) || _isDestroyed ? _meshRenderer : GetComponent<MeshRenderer>());

    public Mesh SpriteMesh
    {
        get
        {
            // The result can still be null: on a canvas no mesh is made, and Build stops without
            // an atlas or picture data.
            BuildIfEmpty();
            return _mesh;
        }
    }

    public bool IsUsingOriginalMaterial
    {
        get
        {
            // May start a download. Until that ends, the answer is the one from the previous
            // check.
            CheckForOriginalMaterial(false);
            return UsingOriginalMaterial;
        }
    }

    public List<SpriteData> SpriteDataList => Alive(_atlasData) ? _atlasData.GetCurrentResolutionSpriteDatas() : [];

    /// <summary>
    /// A null result isn't kept, so the search is repeated at the next use.
    /// </summary>
    private AtlasDataResolution Resolution => _resolution ??= GetResolution(false);

    /// <summary>The first picture when the atlas has none of that name.</summary>
    public int GetSpriteIdFromName(string name)
    {
        if (Alive(_atlasData))
        {
            return Math.Max(0, _atlasData.Sprites.IndexOf(name));
        }
        if (BuildInfo.IsDevelopmentBuild)
        {
            EngineLog.Warning($"Sprite named {SceneObject.Name} does not have an atlas assigned!", this);
        }
        return 0;
    }

    public virtual void SwitchSprite(string name) => SpriteId = GetSpriteIdFromName(name);

    /// <summary>Shows nothing new until a picture is chosen.</summary>
    public virtual void SwitchCollection(RodedSpriteAtlasData newAtlas)
    {
        // Doesn't build. Resetting the name lets the next choice count as a change, even if both
        // atlases have a picture of the same name.
        if (_atlasData != newAtlas)
        {
            (_atlasData, _currentSprite, _resolution, _spriteId) = (newAtlas, "", null, -1);
        }
        // Runs for an unchanged atlas too, and so replaces a bundle set through SourceBundle.
        _sourceBundle = IfAlive(newAtlas)?.SourceBundle;
    }

    public void SwitchCollectionAndSprite(RodedSpriteAtlasData newAtlas, int newSpriteId)
    {
        // The atlas comes first, because the number is checked against the new atlas.
        SwitchCollection(newAtlas);
        SpriteId = newSpriteId;
    }

    public void SwitchCollectionAndSprite(RodedSpriteAtlasData newAtlas, string newSpriteName)
    {
        SwitchCollection(newAtlas);
        SpriteId = GetSpriteIdFromName(newSpriteName);
    }

    /// <summary>The sharpest whose page is there and that the screen can show, or else the smallest.</summary>
    public AtlasDataResolution GetResolution(bool getDefaultResolution)
    {
        if (!Alive(_atlasData) || _atlasData.Resolutions.Count == 0)
        {
            return null;
        }
        var resolutions = _atlasData.Resolutions;
        // The last entry is the fallback and the answer for default requests or when the app isn't
        // running. With scales 4, 2, 1 and a screen scale of 2.5, the loop tries 1, then 2, and
        // stops at 4; the result is 2 if its material is found, otherwise 1.
        var found = resolutions[^1];
        // The finest resolution comes first. One that is too fine is skipped before its page would be read.
        for (var i = resolutions.Count - 1; i >= 0 && !getDefaultResolution && App.IsRunning && ScreenScale >= resolutions[i].Scale; i--)
        {
            if (AtlasDataExists(resolutions[i]))
            {
                found = resolutions[i];
            }
        }
        return found;
    }

    public void Rebuild()
    {
        // Clean empties the renderer's materials, so one that was set from outside is lost here,
        // unlike in Refresh.
        Clean();
        Build(true, false);
        UsingOriginalMaterial = true;
    }

    public virtual void Refresh(bool checkForOriginalMaterial, bool synchronousLoad)
    {
        _resolution = null;
        Build(checkForOriginalMaterial, synchronousLoad);
    }

    /// <summary>Lets go of the atlas.</summary>
    /// <param name="resourceUnload">Whether to unload what was downloaded for it, too.</param>
    public virtual void Unload(bool resourceUnload)
    {
        if (resourceUnload)
        {
            if (_addressableLoaded)
            {
                // Several calls within the same frame lead to a single release.
                if (_materialReference is not null && !_delayOneFrameActive)
                {
                    _delayOneFrameActive = true;
                    DelayCall.ByOneFrame(ReleaseAsset);
                }
            }
            else if (_addressableLoading && !_addressableUnloadRequested)
            {
                _addressableUnloadRequested = true;
                // Added last, so it runs after the callbacks already waiting. By then
                // _addressableLoaded is true, and the repeated Unload takes the releasing branch.
                _onMaterialLoaded.Add(_ =>
                {
                    _addressableUnloadRequested = false;
                    Unload(true);
                });
            }
            // A material that came with the game is shared: the engine frees it when no sprite uses it any more.
            CurrentLoadedMaterial = null;
        }
        (_resolution, _atlasData, CurrentMaterialPath, CurrentSpriteData) = (null, null, null, null);
    }

    /// <summary>
    /// The result steers UpdateMaterialReceived: true lets the page's material replace the one
    /// shown, false keeps that and changes its texture.
    /// </summary>
    public void CheckForOriginalMaterial(bool synchronousLoad)
    {
        if (SharedMaterial is not { } shown)
        {
            // No other material was set, so it gets that of its page.
            UsingOriginalMaterial = true;
        }
        else if (Alive(CurrentLoadedMaterial))
        {
            UsingOriginalMaterial = shown == CurrentLoadedMaterial;
        }
        else
        {
            IsCurrentMaterialOriginal(isOriginal => UsingOriginalMaterial = isOriginal, synchronousLoad);
        }
    }

    public void BeforeWrite()
    {
        // Turns an old number into a name before writing. Until _spriteId is -1, Build does
        // nothing.
        if (_spriteId >= 0 && Alive(_atlasData) && _atlasData.CreatedVersion.Length > 0)
        {
            (_currentSprite, _spriteId) = (_atlasData.GetSpriteDataByIndex(_spriteId).Name, -1);
        }
    }

    /// <summary>Changes only how much shines through, to <paramref name="end"/>.</summary>
    public Tween<float> TweenAlpha(float end, float seconds) => Tweens.To(() => Alpha, alpha => Alpha = alpha, end, seconds).WithTarget(this);

    protected override void OnCreated()
    {
        _isCreated = true;
        _image = GetComponent<Image>();
        // Needs something to draw with: an image, a renderer already there, or one added now.
        if (!Alive(_image) && MeshRenderer is null)
        {
            _meshRenderer = AddComponent<MeshRenderer>();
            _meshRenderer.CastsShadows = false;
        }
        BuildIfEmpty();
    }

    protected override void OnDestroyed()
    {
        _isDestroyed = true;
        // Must come before the fields are cleared. A download still running is released when it
        // completes.
        if (_addressableLoaded || _addressableLoading)
        {
            Unload(true);
        }
        (_resolution, _atlasData, _mesh, _meshColors, CurrentMaterialPath) = (null, null, null, null, null);
    }

    protected virtual void Clean()
    {
        if (MeshRenderer is { } renderer)
        {
            renderer.Mesh = null;
            renderer.SharedMaterials.Clear();
        }
        // Taken off the renderer first, then destroyed. Dropping _resolution as well makes the
        // next Build choose afresh.
        Destroy(_mesh);
        (_mesh, _meshColors, _resolution) = (null, null, null);
    }

    protected virtual void Build(bool checkForOriginalMaterial, bool synchronousLoad)
    {
        if (_spriteId != -1)
        {
            return;
        }
        PreBuild();
        // Stopping here leaves the previous mesh and material in place.
        if (!Alive(_atlasData) || CurrentSpriteData is not { Vertices.Length: > 0 })
        {
            return;
        }
        if (!Alive(_image))
        {
            BuildMesh();
        }
        UpdateColors();
        // Has to come before UpdateMaterial, which puts the new page's material into
        // CurrentLoadedMaterial. Compared with that, the old page's material still on the renderer
        // would count as set from outside.
        if (checkForOriginalMaterial)
        {
            CheckForOriginalMaterial(synchronousLoad);
        }
        UpdateMaterial(synchronousLoad);
    }

    protected virtual void PreBuild()
    {
        if (Alive(_atlasData))
        {
            // The name must be settled before Resolution is read, since GetResolution looks for
            // that picture's material. The field is written directly because the setter would
            // start another build inside this one.
            if (_atlasData.SpriteCount > 0 && !_atlasData.Sprites.Contains(_currentSprite))
            {
                _currentSprite = _atlasData.Sprites[0];
            }
            CurrentSpriteData = Resolution is { } resolution && resolution.SpriteDataList.ContainsKey(_currentSprite) ? resolution.SpriteDataList[_currentSprite] : null;
        }
    }

    protected virtual void UpdateMaterial(bool synchronousLoad) => GetMaterialAsync(CurrentSpriteData.Material, UpdateMaterialReceived, synchronousLoad);

    protected virtual void UpdateColors()
    {
        if (Alive(_image))
        {
            _image.Color = _color;
        }
        else if (Alive(_mesh) && _meshColors is not null)
        {
            Array.Fill(_meshColors, (Color32)_color);
            _mesh.Colors = _meshColors;
        }
    }

    protected virtual void SetAlpha(float alpha)
    {
        // When the app isn't running, _alpha holds the new number while _color keeps its own A.
        if (App.IsRunning)
        {
            _color.A = alpha;
            UpdateColors();
        }
    }

    protected virtual void IsCurrentMaterialOriginal(Action<bool> isCurrentMaterialOriginal, bool synchronousLoad)
    {
        if (!Alive(_atlasData))
        {
            isCurrentMaterialOriginal(true);
        }
        else if (GetResolution(true) is { } resolution && resolution.SpriteDataList.ContainsKey(_currentSprite))
        {
            GetMaterialAsync(resolution.SpriteDataList[_currentSprite].Material,
                material => isCurrentMaterialOriginal(SharedMaterial == material), synchronousLoad);
        }
    }

    [AliveOrNull]
    private Material SharedMaterial => MeshRenderer is { SharedMaterials: { Count: > 0 } materials } ? IfAlive(materials[0]) : null;

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Forget()
    {
        s_customScreenScale = -1;
        s_shaderMap.Clear();
    }

    private void BuildIfEmpty()
    {
        // On a canvas there is no mesh, so this builds at each call.
        if (!Alive(_mesh) || _mesh.GetTexCoords(0).Length == 0)
        {
            Build(true, false);
        }
    }

    private void BuildIfCreated(bool checkForOriginalMaterial)
    {
        if (_isCreated)
        {
            Build(checkForOriginalMaterial, false);
        }
    }

    private void BuildMesh()
    {
        if (!Alive(_mesh))
        {
            _mesh = new Mesh { Name = "Sprite" };
        }
        if (MeshRenderer is { } renderer)
        {
            renderer.Mesh = _mesh;
        }
        var data = CurrentSpriteData;
        // A missing array counts as a different length, too. Build calls UpdateColors afterwards
        // to fill it.
        if (_useVertexColor && _meshColors?.Length != data.Vertices.Length)
        {
            _meshColors = new Color32[data.Vertices.Length];
        }
        _mesh.Vertices = data.Vertices;
        _mesh.SetTexCoords(0, data.TexCoords);
        _mesh.Triangles = data.Triangles;
    }

    /// <summary>
    /// Loads the material to find out. One that has to be downloaded isn't found this way and
    /// counts as missing.
    /// </summary>
    private bool AtlasDataExists(AtlasDataResolution resolution)
        => resolution.SpriteDataList.Keys.Contains(_currentSprite)
            && resolution.SpriteDataList[_currentSprite].Material is { Length: > 0 } path && Alive(FindMaterial(path));

    [AliveOrNull]
    private Material FindMaterial(string path)
    {
        // The sprite's own bundle goes before the atlas's; without either, the path is loaded as
        // it is.
        if ((_sourceBundle ?? IfAlive(_atlasData)?.SourceBundle) is not { } bundle)
        {
            return Resources.Load<Material>(path);
        }
        var name = Path.GetFileNameWithoutExtension(path);
        // For the path "Atlases/Ui" and a bundle file "pack/Ui.material.x", the name is "Ui" and
        // "pack/Ui" is loaded. Case matters.
        var file = bundle.Names.FirstOrDefault(file => Path.GetFileName(file).StartsWith(name + ".material.", StringComparison.Ordinal));
        return file is null ? null : Resources.Load<Material>(file[..file.LastIndexOf(".material.", StringComparison.Ordinal)]);
    }

    private void GetMaterialAsync(string resourcesPath, Action<Material> materialLoaded, bool synchronousLoad)
    {
        if (CurrentMaterialPath != resourcesPath || !Alive(CurrentLoadedMaterial))
        {
            _sourceBundle ??= IfAlive(_atlasData)?.SourceBundle;
            (CurrentMaterialPath, CurrentLoadedMaterial) = (resourcesPath, FindMaterial(resourcesPath));
            // A material from a bundle gets the shader that Shader.Find returns for the same name,
            // or keeps its own if there is none.
            if (_sourceBundle is not null && Alive(CurrentLoadedMaterial) && Alive(CurrentLoadedMaterial.Shader) && FindShader(CurrentLoadedMaterial.Shader.Name) is { } shader)
            {
                CurrentLoadedMaterial.Shader = shader;
            }
        }
        // The callback may run before this method returns, later, or not at all if nothing can be
        // loaded.
        if (Alive(CurrentLoadedMaterial))
        {
            materialLoaded(CurrentLoadedMaterial);
        }
        else if (App.IsRunning)
        {
            LoadAddressableMaterialAsync(materialLoaded, synchronousLoad);
        }
    }

    [AliveOrNull]
    private static Shader FindShader(string name)
    {
        if (!s_shaderMap.TryGetValue(name, out var shader) || !Alive(shader))
        {
            shader = Shader.Find(name);
            if (Alive(shader))
            {
                // Failed searches aren't remembered, so a shader that turns up later is still
                // found.
                s_shaderMap[name] = shader;
            }
        }
        return IfAlive(shader);
    }

    private void LoadAddressableMaterialAsync(Action<Material> materialLoaded, bool synchronousLoad)
    {
        // Without a valid key nothing is queued, and the callback isn't called.
        if (!_addressableLoading && Resolution?.GetMaterialAssetReference(CurrentSpriteData?.MaterialAssetReferenceGuid) is not { IsKeyValid: true })
        {
            return;
        }
        // Queued before loading starts, because a synchronous load completes inside this call and
        // empties the list.
        _onMaterialLoaded.Add(materialLoaded);
        if (_addressableLoading)
        {
            return;
        }
        _addressableLoading = true;
        // A reference of its own: other sprites may still use the material when this one releases it.
        _materialReference = new AssetReference { Key = Resolution.GetMaterialAssetReference(CurrentSpriteData.MaterialAssetReferenceGuid).Key };
        try
        {
            if (synchronousLoad)
            {
                MaterialLoadCompleted(Resources.Load<Material>(AssetKeys.PathOf(_materialReference.Key)));
            }
            else
            {
                _materialReference.LoadAsync<Material>().Completed += handle => MaterialLoadCompleted(handle.Result);
            }
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            // Allows another try. The queued callbacks stay and run when a later load completes.
            _addressableLoading = false;
            Devorni.LogWarning($"The material \"{_materialReference}\" of {SceneObject} can't be loaded: {exception.Message}", this);
        }
    }

    private void MaterialLoadCompleted(Material material)
    {
        (CurrentLoadedMaterial, _addressableLoaded, _addressableLoading) = (material, true, false);
        // Works on a copy, as a callback may queue new ones, and changing a list while looping
        // over it throws.
        var waiting = _onMaterialLoaded.ToArray();
        _onMaterialLoaded.Clear();
        foreach (var callback in waiting)
        {
            callback(material);
        }
    }

    private void ReleaseAsset()
    {
        // With both flags down, a later Unload doesn't release again.
        _delayOneFrameActive = _addressableLoaded = false;
        _materialReference?.Release();
        _materialReference = null;
    }

    private void UpdateMaterialReceived(Material loadedMaterial)
    {
        if (!Alive(loadedMaterial))
        {
            return;
        }
        if (Alive(_image))
        {
            // An image shows a sprite made from the page's main texture; without a texture or
            // picture data it is emptied.
            _image.Sprite = loadedMaterial.GetTexture("_MainTex") is { } page && CurrentSpriteData is { } data ? data.GetSprite(page) : null;
            return;
        }
        if (MeshRenderer is not { } renderer || SharedMaterial == loadedMaterial)
        {
            return;
        }
        if (SharedMaterial is { } other && !UsingOriginalMaterial)
        {
            // A material that was set from outside stays, and gets the new picture.
            if (loadedMaterial.GetTexture("_MainTex") is { } picture && other.GetTexture("_MainTex") != picture)
            {
                // Changes that material itself, so other objects using it get this page as well.
                other.SetTexture("_MainTex", picture);
            }
        }
        else if (renderer.SharedMaterials.Count == 0)
        {
            renderer.SharedMaterials.Add(loadedMaterial);
        }
        else
        {
            // Replaces just the first material; further ones on the renderer stay.
            renderer.SharedMaterials[0] = loadedMaterial;
        }
    }
}
