/*
 * Sizes two columns from the parent's width, a width ratio and the picture's proportions.
 * RecalculateContainerSize computes both sizes; Measure passes the height to the LayoutElement,
 * and Place applies the sizes after the base class has done its own placing. When some listed
 * children are inactive, UpdateTransformSizes may choose another ratio and give an empty column's
 * width to its neighbour.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Layout;
using Roded.Extensions;

namespace Roded.UI;

/// <summary>Two columns, the left one as high as its picture wants to be. A column without anything in it leaves the room to the other.</summary>
public sealed class SplitLayoutGroup : HorizontalLayoutGroup
{
    [Authored]
    private Image _image;

    [Authored]
    private RectTransform _parentRectTransform;

    [Authored]
    private RectTransform _leftTransform;

    [Authored]
    private RectTransform _rightTransform;

    [Authored]
    private List<RectTransform> _leftChildren = [];

    [Authored]
    private List<RectTransform> _rightChildren = [];

    [Authored]
    private float _widthRatio = 0.75f;

    /// <summary>
    /// Height over width, used when the picture has no sprite or the sprite has no width.
    /// </summary>
    [Authored]
    private float _defaultInverseRatio;

    private LayoutElement _layoutElement;
    private Vector2 _imageSize;
    private Vector2 _remainderSize;
    private float _imageAspectRatio;

    /// <summary>The height of an image divided by its width.</summary>
    public static float GetNativeImageInverseAspectRatio(Image image, float defaultRatio)
        => Alive(image) && Alive(image.Sprite) && image.Sprite.Area.Width > 0 ? image.Sprite.Area.Height / image.Sprite.Area.Width : defaultRatio;

    public override void Measure(Axis axis)
    {
        if (axis == Axis.Vertical)
        {
            // The height follows from the width, and it must reach the LayoutElement before the
            // base class measures.
            RecalculateContainerSize();
            if (Alive(_layoutElement))
            {
                _layoutElement.PreferredHeight = _imageSize.Y;
            }
        }
        base.Measure(axis);
    }

    public override void Place(Axis axis)
    {
        base.Place(axis);
        // Has to follow the base call, which could otherwise overwrite these sizes.
        UpdateTransformSizes();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _layoutElement = GetComponent<LayoutElement>();
        // Read once, so a sprite exchanged later does not change the proportions.
        _imageAspectRatio = GetNativeImageInverseAspectRatio(_image, _defaultInverseRatio);
    }

    protected override void OnResized()
    {
        RecalculateContainerSize();
        base.OnResized();
    }

    private void RecalculateContainerSize()
    {
        if (Alive(_parentRectTransform))
        {
            // A parent 420 wide with a spacing of 20 leaves 400; at a ratio of 0.75 and a picture
            // half as high as wide, the left column is 300 by 150 and the right one 100 by 150.
            // Without a parent, the former sizes stay.
            var room = _parentRectTransform.Size.X - Spacing;
            var left = room * _widthRatio;
            _imageSize = new Vector2(left, left * _imageAspectRatio);
            _remainderSize = new Vector2(room - left, _imageSize.Y);
        }
    }

    private void UpdateTransformSizes()
    {
        int left = CountActive(_leftChildren), right = CountActive(_rightChildren);
        // Also true for two empty lists, which therefore count as complete.
        if (left == _leftChildren.Count && right == _rightChildren.Count)
        {
            SetSizes(_imageSize, _remainderSize);
            return;
        }
        if (!Alive(_parentRectTransform))
        {
            return;
        }
        if (left == 0 && right > 0)
        {
            // With 2 of 2 right children active this gives 2 / 4 = 0.5, with 1 of 2 it gives 0.25.
            // The cast prevents integer division. The result replaces the field, so later
            // calculations use it too.
            _widthRatio = right / (float)(_rightChildren.Count * _rightChildren.Count);
        }
        else if (right == 0 && left > 0)
        {
            _widthRatio = left / (float)(_leftChildren.Count * _leftChildren.Count);
        }
        RecalculateContainerSize();
        var whole = _parentRectTransform.Size.X;
        var height = _imageSize.Y;
        // The ratio now matters for the height alone if one column is empty: at 420 wide, spacing
        // 20, ratio 0.5 and proportions 0.5, the right column gets the whole 420 by 100 and the
        // left one 0 by 100. If both are empty, both widths are 0.
        SetSizes(new Vector2(left == 0 ? 0 : right == 0 ? whole : _imageSize.X, height), new Vector2(right == 0 ? 0 : left == 0 ? whole : _remainderSize.X, height));
    }

    private void SetSizes(Vector2 left, Vector2 right)
    {
        IfAlive(_leftTransform)?.SetSizeWithCurrentAnchors(left);
        IfAlive(_rightTransform)?.SetSizeWithCurrentAnchors(right);
    }

    /// <summary>
    /// Counts a child only if its parents are active as well.
    /// </summary>
    private static int CountActive(List<RectTransform> children) => children.Count(static child => Alive(child) && child.SceneObject.ActiveInHierarchy);
}
