using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.UI.Widgets;

/// <summary>Makes an entry of a list larger or smaller by how far it is from the middle.</summary>
public sealed class UIScrollZoomEffect : SceneComponent
{
    /// <summary>From the distance, in widths of the list.</summary>
    [Authored]
    private Curve m_ScalingCurve = Curve.Constant(1);

    private RectTransform _referenceTransform;
    private RectTransform _targetTransform;

    public void Apply()
    {
        if (Alive(_referenceTransform) && _referenceTransform.Rect.Width is var width and not 0)
        {
            var distance = MathF.Abs((_referenceTransform.LocalPosition.X + _targetTransform.LocalPosition.X) / width);
            _targetTransform.LocalScale = Vector3.One * m_ScalingCurve.Evaluate(distance);
        }
    }

    protected override void OnFirstFrame() => (_referenceTransform, _targetTransform) = (Transform.Parent as RectTransform, Transform as RectTransform);
}

/// <summary>Tells that the entry it stands on came into the middle of a list, or left it.</summary>
public sealed class SnapElement : SceneComponent
{
    public event Action Focused;
    public event Action UnFocused;

    public Vector3 Position { get; set; }

    public void Focus() => Guard.Raise(Focused);

    public void UnFocus() => Guard.Raise(UnFocused);
}
