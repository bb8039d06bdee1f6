/*
 * Moves an object around a resting place by a cosine across and a sine upwards. Each late frame
 * compares the switch with its last state, takes the resting place when it has just been turned
 * on, advances two angles and writes the position anew. Other movements of the same position are
 * therefore overwritten during a shake.
 */
using System;
using Engine;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>Lets a thing tremble while a timeline wants it to.</summary>
public sealed class TimelineShake : SceneComponent
{
    [Authored]
    private bool _shakeEnabled;

    [Authored]
    private bool _useLocalPosition = true;

    [Authored]
    private bool _useTimeScale = true;

    [Authored]
    private float _horizontalShakeDistance = 2;

    [Authored]
    private float _horizontalShakeMultiplier = 15;

    [Authored]
    private float _verticalShakeDistance = 2;

    [Authored]
    private float _verticalShakeMultiplier = 15;

    private Vector3 _initialPosition;
    private bool _shakeWasEnabled;

    // In radians.
    private float _horizontalShakeTimer;
    private float _verticalShakeTimer;

    private Vector3 Position
    {
        get => _useLocalPosition ? Transform.LocalPosition : Transform.Position;
        set
        {
            if (_useLocalPosition)
            {
                Transform.LocalPosition = value;
            }
            else
            {
                Transform.Position = value;
            }
        }
    }

    protected override void OnLateFrame()
    {
        if (_shakeEnabled && !_shakeWasEnabled)
        {
            // Taken only as the shake begins; taken every frame, the offsets would add up and the
            // object would drift.
            _initialPosition = Position;
            _horizontalShakeTimer = _verticalShakeTimer = 0;
        }
        _shakeWasEnabled = _shakeEnabled;
        if (_shakeEnabled)
        {
            var delta = _useTimeScale ? Clock.Delta : Clock.UnscaledDelta;
            // At a multiplier of 15, a frame of 0.02 seconds adds 0.3 radians, and a full round
            // takes about 0.42 seconds. The remainder keeps the angle small, and so precise,
            // without changing its cosine.
            _horizontalShakeTimer = (_horizontalShakeTimer + delta * _horizontalShakeMultiplier) % MathF.Tau;
            _verticalShakeTimer = (_verticalShakeTimer + delta * _verticalShakeMultiplier) % MathF.Tau;
            Position = _initialPosition + new Vector3(
                MathF.Cos(_horizontalShakeTimer) * _horizontalShakeDistance, MathF.Sin(_verticalShakeTimer) * _verticalShakeDistance, 0);
        }
    }
}
