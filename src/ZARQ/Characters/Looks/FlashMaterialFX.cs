/*
 * Moves the brightness of the duplicated materials along a sine wave for as long as the base class
 * reports the effect as running.
 */
using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Makes materials glow up.</summary>
public sealed class FlashMaterialFX : BaseMaterialFX
{
    [Authored]
    private string _materialBrightnessKey = "_Brightness";

    [Authored]
    private float _maxBright = 1.4f;

    [Authored]
    private float _minBright = 0.8f;

    /// <summary>Degrees a frame.</summary>
    [Authored]
    private float _speed = 1;

    // Counted in frames.
    private float _timeSpent;

    public override void UpdateFX(float deltaTime)
    {
        base.UpdateFX(deltaTime);
        if (!IsRunning)
        {
            return;
        }
        // With the default values, frame 0 gives 0.8, frame 30 has a sine of 0.5 and gives 1.1,
        // and frame 90 reaches 1.4.
        var brightness = Maths.Lerp(_minBright, _maxBright, MathF.Sin(_timeSpent * Maths.RadiansPerDegree * _speed));
        foreach (var material in DuplicatedMaterials)
        {
            material.SetFloat(_materialBrightnessKey, brightness);
        }
        _timeSpent++;
    }

    protected override void OnFXDone()
    {
        base.OnFXDone();
        // The next run starts from the minimum brightness again.
        _timeSpent = 0;
    }
}
