using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace Engine.Motion;

/// <summary>Tweens for materials, things on a canvas and sounds.</summary>
public static class LookTweens
{
    public static Tween<float> TweenFloat(this Material material, string property, float end, float seconds)
        => new ValueTween<float, FloatKind>(material, () => material.GetFloat(property), value => material.SetFloat(property, value), () => end, seconds);

    public static Tween<Vector4> TweenVector(this Material material, string property, Vector4 end, float seconds)
        => new ValueTween<Vector4, Vector4Kind>(material, () => material.GetVector(property), value => material.SetVector(property, value), () => end, seconds);

    public static Tween<Color> TweenColor(this Material material, string property, Color end, float seconds)
        => new ValueTween<Color, ColorKind>(material, () => material.GetColor(property), value => material.SetColor(property, value), () => end, seconds);

    /// <summary>Changes only the transparency of a colour.</summary>
    public static Tween<float> TweenAlpha(this Material material, string property, float end, float seconds)
        => new ValueTween<float, FloatKind>(material, () => material.GetColor(property).A,
            value => material.SetColor(property, material.GetColor(property).WithAlpha(value)), () => end, seconds);

    public static Tween<float> TweenAlpha(this CanvasGroup group, float end, float seconds)
        => new ValueTween<float, FloatKind>(group, () => group.Alpha, value => group.Alpha = value, () => end, seconds);

    public static Tween<Color> TweenColor(this Graphic graphic, Color end, float seconds)
        => new ValueTween<Color, ColorKind>(graphic, () => graphic.Color, value => graphic.Color = value, () => end, seconds);

    public static Tween<float> TweenAlpha(this Graphic graphic, float end, float seconds)
        => new ValueTween<float, FloatKind>(graphic, () => graphic.Color.A, value => graphic.Color = graphic.Color.WithAlpha(value), () => end, seconds);

    public static Tween<Vector2> TweenAnchoredPosition(this RectTransform moved, Vector2 end, float seconds)
        => new ValueTween<Vector2, Vector2Kind>(moved, () => moved.AnchoredPosition, value => moved.AnchoredPosition = value, () => end, seconds);
}
