using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Makes materials glow up.</summary>
public class FlashMaterialFX : BaseMaterialFX
{
    [Authored]
    protected string _materialBrightnessKey = "_Brightness";

    [Authored]
    protected float _maxBright = 1.4f;

    [Authored]
    protected float _minBright = 0.8f;

    /// <summary>Degrees a frame.</summary>
    [Authored]
    protected float _speed = 1;
}
