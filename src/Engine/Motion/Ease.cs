using System;

namespace Engine.Motion;

/// <summary>How a movement starts and ends. <see cref="Default"/> is out-quad.</summary>
public enum Ease
{
    Default,
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
}

/// <summary>The curves behind <see cref="Ease"/>.</summary>
public static class Eases
{
    /// <summary>Lets the back eases go a tenth past their end.</summary>
    public const float Overshoot = 1.70158f;

    /// <summary>
    /// 0 to 1 in, 0 to 1 out; some go past it on the way. Only the back eases look at the overshoot, and with 0 they are
    /// the cubic ones.
    /// </summary>
    public static float Evaluate(Ease ease, float ratio, float overshoot = Overshoot) => ease switch
    {
        Ease.Linear => ratio,
        Ease.InSine => 1 - Out(Ease.OutSine, 1 - ratio, overshoot),
        Ease.InQuad => 1 - Out(Ease.OutQuad, 1 - ratio, overshoot),
        Ease.InCubic => 1 - Out(Ease.OutCubic, 1 - ratio, overshoot),
        Ease.InQuart => 1 - Out(Ease.OutQuart, 1 - ratio, overshoot),
        Ease.InQuint => 1 - Out(Ease.OutQuint, 1 - ratio, overshoot),
        Ease.InExpo => 1 - Out(Ease.OutExpo, 1 - ratio, overshoot),
        Ease.InCirc => 1 - Out(Ease.OutCirc, 1 - ratio, overshoot),
        Ease.InBack => 1 - Out(Ease.OutBack, 1 - ratio, overshoot),
        Ease.InElastic => 1 - Out(Ease.OutElastic, 1 - ratio, overshoot),
        Ease.InBounce => 1 - Out(Ease.OutBounce, 1 - ratio, overshoot),
        Ease.InOutSine => InOut(Ease.OutSine, ratio, overshoot),
        Ease.InOutQuad => InOut(Ease.OutQuad, ratio, overshoot),
        Ease.InOutCubic => InOut(Ease.OutCubic, ratio, overshoot),
        Ease.InOutQuart => InOut(Ease.OutQuart, ratio, overshoot),
        Ease.InOutQuint => InOut(Ease.OutQuint, ratio, overshoot),
        Ease.InOutExpo => InOut(Ease.OutExpo, ratio, overshoot),
        Ease.InOutCirc => InOut(Ease.OutCirc, ratio, overshoot),
        // Half the way is half the room to swing: the usual factor brings back the same look.
        Ease.InOutBack => InOut(Ease.OutBack, ratio, overshoot * 1.525f),
        Ease.InOutElastic => InOut(Ease.OutElastic, ratio, overshoot),
        Ease.InOutBounce => InOut(Ease.OutBounce, ratio, overshoot),
        _ => Out(ease, ratio, overshoot),
    };

    // Every ease is its "out" form, turned round for "in" and halved twice for "in-out".
    private static float InOut(Ease ease, float ratio, float overshoot)
        => ratio < 0.5f ? (1 - Out(ease, 1 - ratio * 2, overshoot)) / 2 : (1 + Out(ease, ratio * 2 - 1, overshoot)) / 2;

    private static float Out(Ease ease, float ratio, float overshoot)
    {
        var left = 1 - ratio;
        return ease switch
        {
            Ease.OutSine => MathF.Sin(ratio * MathF.PI / 2),
            Ease.OutCubic => 1 - left * left * left,
            Ease.OutQuart => 1 - left * left * left * left,
            Ease.OutQuint => 1 - left * left * left * left * left,
            Ease.OutExpo => ratio == 1 ? 1 : 1 - MathF.Pow(2, -10 * ratio),
            Ease.OutCirc => MathF.Sqrt(MathF.Max(0, 1 - left * left)),
            Ease.OutBack => 1 - left * left * ((overshoot + 1) * left - overshoot),
            Ease.OutElastic => ratio is 0 or 1 ? ratio : 1 + MathF.Pow(2, -10 * ratio) * MathF.Sin((ratio - 0.075f) * MathF.Tau / 0.3f),
            Ease.OutBounce => Bounce(ratio),
            _ => 1 - left * left,
        };
    }

    // Four arcs, each lower and shorter than the one before.
    private static float Bounce(float ratio)
    {
        const float Steepness = 7.5625f;
        var (peak, height) = ratio < 1 / 2.75f ? (0, 0f)
            : ratio < 2 / 2.75f ? (1.5f / 2.75f, 0.75f)
            : ratio < 2.5f / 2.75f ? (2.25f / 2.75f, 0.9375f)
            : (2.625f / 2.75f, 0.984375f);
        return Steepness * (ratio - peak) * (ratio - peak) + height;
    }
}
