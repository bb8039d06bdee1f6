using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Screen.Layout;

namespace Engine.Screen;

/// <summary>A component on a canvas. It hears when its rectangle gets another size.</summary>
public abstract class CanvasComponent : SceneComponent
{
    public RectTransform RectTransform => Transform is RectTransform place ? place
        : throw new InvalidOperationException($"{SceneObject.Name} needs a place on a canvas for its {GetType().Name}.");

    /// <summary>
    /// After it was switched on, and whenever its rectangle has another size: in the next update of the canvases, before and
    /// after things are laid out. It may set sizes itself, its own too.
    /// </summary>
    protected internal virtual void OnResized()
    {
    }

    /// <summary>A group around it lets it be touched from now on, or doesn't any more.</summary>
    protected internal virtual void OnGroupChanged()
    {
    }

    protected internal override void OnEnabled()
    {
        Transform.Moved += OnMoved;
        LayoutPass.Mark(RectTransform);
        MarkChanged();
    }

    protected internal override void OnDisabled()
    {
        Transform.Moved -= OnMoved;
        LayoutPass.Mark(RectTransform);
        MarkChanged();
    }

    /// <summary>The look has changed, so the canvas has to be drawn again.</summary>
    protected void MarkChanged() => Canvas.MarkStale(Transform);

    /// <summary>The wanted size has changed, so the layout around the component has to be updated.</summary>
    protected void MarkLayout()
    {
        if (IsActiveAndEnabled)
        {
            LayoutPass.Mark(RectTransform);
        }
    }

    /// <summary>Changes a value; says whether it was another one.</summary>
    protected static bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
        {
            return false;
        }
        field = value;
        return true;
    }

    /// <summary>Changes a value that the layout depends on.</summary>
    protected void SetLayout<T>(ref T field, T value)
    {
        if (Change(ref field, value))
        {
            MarkLayout();
        }
    }

    private void OnMoved(Transform transform) => Canvas.MarkStale(transform);
}
