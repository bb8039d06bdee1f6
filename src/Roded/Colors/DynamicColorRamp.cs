/*
 * Shows the texture of a colour ramp on a renderer through a copy of its material, so that the
 * source material stays unchanged. OnCreated finds the renderer, OnEnabled leads through
 * UpdateMaterial to SetMaterialTexture, which makes the copy, and OnDisabled hands the source
 * material back.
 */
using Engine.Drawing;
using Engine.Objects;

namespace Roded.Colors;

/// <summary>Colours an object by a ramp, on a material of its own, for as long as it is switched on.</summary>
public class DynamicColorRamp : SceneComponent
{
    [Authored]
    private ColorRampResource _resource;

    [Authored]
    private string _texturePropertyName = "_RampTex";

    [Authored]
    private Renderer _renderer;

    private Material _newMaterial;
    private Material _sourceMaterial;

    public ColorRampResource Resource
    {
        get => _resource;
        // The new ramp shows after the next UpdateMaterial; setting it here touches no material.
        set => _resource = value;
    }

    public Texture Texture => GetTexture(_resource);

    public void Initialize()
    {
        if (!Alive(_renderer))
        {
            _renderer = GetComponent<Renderer>();
        }
    }

    public void UpdateMaterial()
    {
        if (ComponentEnabled && Alive(_renderer) && !string.IsNullOrEmpty(_texturePropertyName))
        {
            SetMaterialTexture(_renderer, _texturePropertyName, Texture);
        }
    }

    /// <summary>
    /// A missing resource gives null, which UpdateMaterial passes on to the material as it is.
    /// </summary>
    public static Texture GetTexture(ColorRampResource resource) => Alive(resource) ? resource.GetTexture() : null;

    public void SetMaterialTexture(Renderer renderer, string propertyName, Texture texture)
    {
        if (!Alive(renderer))
        {
            return;
        }
        // While a copy lives it is used again. Copying once more would make the first copy the
        // source, and the true source would be lost.
        if (!Alive(_newMaterial) && Alive(renderer.Material))
        {
            _sourceMaterial = renderer.Material;
            _newMaterial = _sourceMaterial.Copy();
            renderer.Material = _newMaterial;
        }
        if (Alive(_newMaterial) && _newMaterial.Has(propertyName))
        {
            _newMaterial.SetTexture(propertyName, texture);
        }
    }

    protected override void OnCreated() => Initialize();

    protected override void OnEnabled() => UpdateMaterial();

    protected override void OnDisabled()
    {
        if (Alive(_renderer) && Alive(_sourceMaterial) && _renderer.Material != _sourceMaterial)
        {
            _renderer.Material = _sourceMaterial;
            _sourceMaterial = null;
            _newMaterial = null;
        }
    }
}
