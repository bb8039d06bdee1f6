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
    public const float Overshoot = 1.70158f;

    /// <summary>0 to 1 in, 0 to 1 out; some go past it on the way.</summary>
    public static float Evaluate(Ease ease, float ratio, float overshoot = Overshoot) => throw new NotImplementedException();
}
