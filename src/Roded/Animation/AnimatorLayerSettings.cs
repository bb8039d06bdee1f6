/*
 * Pairs a layer's index with a weight, both authored as data, and writes that weight to whichever
 * animator is passed to Apply.
 */
using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation;

/// <summary>How much one layer of an animator shows.</summary>
public interface IAnimatorLayerSettings
{
    int Index { get; }

    float Weight { get; }

    void Apply(Animator animator);
}

/// <inheritdoc cref="IAnimatorLayerSettings"/>
public sealed class AnimatorLayerSettings : IAnimatorLayerSettings
{
    [Authored]
    private int _index;

    [Authored]
    private float _weight;

    public int Index => _index;

    public float Weight => _weight;

    public void Apply(Animator animator)
    {
        // Checked first, so that a missing animator is reported here and not by the layer call.
        ThrowIfMissing(animator);
        animator.SetLayerWeight(Index, Weight);
    }
}
