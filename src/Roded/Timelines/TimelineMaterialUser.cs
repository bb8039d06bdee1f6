using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>Gives several renderers one material in common, in which a timeline then moves a property.</summary>
public abstract class TimelineMaterialUser : SceneComponent
{
    [Authored]
    private List<Renderer> _renderers = [];

    /// <summary>Whether to use a copy of the material, so that other objects with it don't change.</summary>
    [Authored]
    private bool _createNewMaterial = true;

    [Authored]
    private protected string _shaderProperty = "";

    private protected Material _material;

    public virtual void InitializeRenderers()
    {
        foreach (var renderer in _renderers?.ToArray() ?? [])
        {
            AddRenderer(renderer);
        }
    }

    /// <summary>The first one decides the material.</summary>
    public void AddRenderer(Renderer renderer)
    {
        if (!Alive(renderer))
        {
            return;
        }
        if (!Alive(_material) && ChooseMaterial(renderer) is { } chosen)
        {
            _material = _createNewMaterial ? chosen.Copy() : chosen;
        }
        if (Alive(_material))
        {
            renderer.SharedMaterials = [_material, .. renderer.SharedMaterials.Count > 1 ? renderer.SharedMaterials.GetRange(1, renderer.SharedMaterials.Count - 1) : []];
        }
        if (!_renderers.Contains(renderer))
        {
            _renderers.Add(renderer);
        }
    }

    /// <summary>The renderer keeps the material that it was given.</summary>
    public void RemoveRenderer(Renderer renderer) => _renderers.Remove(renderer);

    /// <inheritdoc cref="RemoveRenderer"/>
    public void ClearRenderers() => _renderers.Clear();

    [AliveOrNull]
    private protected virtual Material ChooseMaterial(Renderer renderer) => renderer.SharedMaterials.Count > 0 ? IfAlive(renderer.SharedMaterials[0]) : null;

    protected override void OnDestroyed()
    {
        if (_createNewMaterial)
        {
            Destroy(_material);
        }
    }
}
