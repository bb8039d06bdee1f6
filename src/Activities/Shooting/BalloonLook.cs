using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>One of several shapes, in one of several colours that only this balloon has.</summary>
internal sealed class BalloonLook(EngineObject owner)
{
    private readonly string _group = owner.InstanceId.ToString(CultureInfo.InvariantCulture);
    private readonly List<(Renderer Renderer, Material Original)> _shown = [];

    /// <summary>Takes another shape and another colour, and tells which.</summary>
    public Color Refresh(IReadOnlyList<List<Renderer>> shapes, List<Color> colors)
    {
        Release();
        foreach (var shape in shapes)
        {
            shape.ForEach(static renderer => IfAlive(renderer)?.SceneObject.SetActive(false));
        }
        if (shapes.Count > 0)
        {
            Show(shapes[SharedRandom.Range(0, shapes.Count)]);
        }
        return colors.Count > 0 ? colors[SharedRandom.Range(0, colors.Count)] : new Color(0, 0, 0, 0);
    }

    public void Paint(string property, Color color)
    {
        if (_shown.Count > 0)
        {
            IfAlive(_shown[0].Renderer)?.SharedMaterials[0].SetColor(property, color);
        }
    }

    public void Release()
    {
        foreach (var (renderer, original) in _shown)
        {
            if (Alive(renderer))
            {
                renderer.SharedMaterials[0] = original;
                renderer.SceneObject.SetActive(false);
            }
        }
        if (_shown.Count > 0)
        {
            _shown.Clear();
            Locator.Get<MaterialDuplicator>()?.DeleteGroupMaterial(_group);
        }
    }

    private void Show(List<Renderer> shape)
    {
        var copies = Locator.Get<MaterialDuplicator>();
        foreach (var renderer in shape)
        {
            renderer.SceneObject.SetActive(true);
            if (copies is not null && renderer.SharedMaterials.Count > 0)
            {
                var original = renderer.SharedMaterials[0];
                _shown.Add((renderer, original));
                renderer.SharedMaterials[0] = copies.DuplicateMaterial(original, _group);
            }
        }
    }
}
