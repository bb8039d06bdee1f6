using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Downloads.Dlc;

/// <summary>A bar that fills from its left end to its right.</summary>
public sealed class ProgressBar : SceneComponent
{
    private const string PositionLeft = "_PositionLeft";
    private const string PositionRight = "_PositionRight";

    [Authored, Needed]
    private Transform _leftAnchor;

    [Authored, Needed]
    private Transform _rightAnchor;

    /// <summary>Each bar fills a copy of its own.</summary>
    [Authored, Needed]
    private Material _material;

    [Authored]
    private List<Renderer> _renderers = [];

    /// <summary>0 to 1.</summary>
    public float Progress { get; private set; }

    public void SetProgress(float ratio)
    {
        Progress = Maths.Clamp01(ratio);
        var (left, right) = (_leftAnchor.LocalPosition.X, _rightAnchor.LocalPosition.X);
        _material.SetFloat(PositionRight, left + ((right - left) * Progress));
    }

    protected override void OnCreated()
    {
        _material = _material.Copy();
        _material.SetFloat(PositionLeft, _leftAnchor.LocalPosition.X);
        foreach (var part in _renderers.Where(static part => Alive(part)))
        {
            part.SharedMaterials = [_material];
        }
    }
}
