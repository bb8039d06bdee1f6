/*
 * Tweens a colour of materials to _newColor on each trigger. If _materialToApply is set,
 * Initialize puts one copy of it on the listed renderers, and a trigger then tweens just that
 * copy. Otherwise each living renderer's own material gets a tween in a common sequence. Dispose
 * puts the first material back and destroys the copy.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Changes the colour of things slowly.</summary>
public class TweenToColorBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected List<Renderer> _renderersToRecolor = [];

    [Authored]
    protected Color _newColor;

    [Authored]
    protected float _fadeTime = 0.5f;

    /// <summary>Only this material of the renderers changes; null for all.</summary>
    [Authored]
    protected Material _materialToApply;

    /// <summary>The name of the colour in the material; its main colour when empty.</summary>
    [Authored]
    protected string _colorKey = "";

    private Material _dupedMaterial;
    private TweenSequence _colorSequence;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        // A second call keeps the copy that is already there, so that Dispose has only one to
        // remove.
        if (Alive(_materialToApply) && !Alive(_dupedMaterial))
        {
            // Copied, so that other things that look the same keep their colour.
            _dupedMaterial = _materialToApply.Copy();
            ReplaceMaterial(_materialToApply, _dupedMaterial);
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        // A tween still running would go on writing to the same colour as the new one.
        _colorSequence?.Kill();
        _colorSequence = Tweens.Sequence();
        if (Alive(_dupedMaterial))
        {
            // One tween is enough here, because the renderers show the same copy.
            Join(_dupedMaterial);
            return;
        }
        foreach (var renderer in _renderersToRecolor)
        {
            if (IfAlive(renderer)?.Material is { } own)
            {
                Join(own);
            }
        }
    }

    public override void Dispose()
    {
        _colorSequence?.Kill();
        if (Alive(_dupedMaterial))
        {
            // Has to happen before the copy is destroyed, or the renderers would be left with a
            // destroyed material.
            ReplaceMaterial(_dupedMaterial, _materialToApply);
            Destroy(_dupedMaterial);
        }
        base.Dispose();
    }

    /// <summary>
    /// Joined and not appended, so that the materials change at the same time. It needs the
    /// sequence that TriggerBehavior has just made.
    /// </summary>
    private void Join(Material material) => _colorSequence.Join(material.TweenColor(string.IsNullOrEmpty(_colorKey) ? "_Color" : _colorKey, _newColor, _fadeTime));

    private void ReplaceMaterial(Material old, Material by)
    {
        foreach (var renderer in _renderersToRecolor)
        {
            // The cast makes this a plain test for null. Unlike with Alive, a renderer that no
            // longer counts as alive still has its materials exchanged.
            if ((object)renderer is not null)
            {
                // Compares by reference, so other materials of the renderer stay as they are, and
                // in their order.
                renderer.SharedMaterials = renderer.SharedMaterials.ConvertAll(material => ReferenceEquals(material, old) ? by : material);
            }
        }
    }
}
