using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Pausing;
using ZARQ.Characters;

namespace ZARQ.Shots;

/// <summary>
/// Lets a child feel that the pup is carried along, on whatever it rides: the wind is heard, the picture leans into the bend, and a
/// landing from high up shakes it.
/// </summary>
public sealed class Rush
{
    public const string WIND = "RideWind_LOOP";

    // In metres a second: above the first the wind is heard, and below the second it dies down.
    private const float WINDY = 5;
    private const float CALM = 2.5f;

    // In metres a second: a faster pup was put somewhere else.
    private const float FASTEST = 45;

    // In metres a second, downwards: slower landings don't shake the picture, and faster ones than the second no harder.
    private const float WEIGHS_FROM = 4;
    private const float WEIGHS_MOST = 14;

    // The picture leans by no more than these degrees, which it does at this speed to the side, in metres a second.
    private const float STEEPEST = 3;
    private const float LEANS_MOST = 12;
    private const float SECONDS_TO_LEAN = 0.35f;

    private Character _pup;
    private Vector3 _place;
    private float _leanSpeed;
    private float _falls;
    private bool _isWindy;

    /// <summary>How far the picture leans, in degrees.</summary>
    public float Lean { get; private set; }

    /// <param name="camera">The camera that looks at the pup.</param>
    /// <param name="shake">Called when the pup lands.</param>
    public void Update(Character pup, Transform camera, float deltaTime, Action<ImpulseDefinition> shake)
    {
        // The camera goes on in a pause, and the pup doesn't.
        if (deltaTime <= 0 || PauseManager.Instance.IsPaused)
        {
            return;
        }
        var speed = Alive(pup) && pup == _pup && (pup.Carried.IsHeld || pup.CurrentStateID == eCharacterStateID.BOOST || pup.CurrentStateID == eCharacterStateID.RACING) ? (pup.Transform.Position - _place) / deltaTime : Vector3.Zero;
        if (speed.Length > FASTEST)
        {
            (speed, _falls) = (Vector3.Zero, 0);
        }
        (_pup, _place) = (pup, Alive(pup) ? pup.Transform.Position : Vector3.Zero);
        Blow(speed.Length);
        var aside = Alive(camera) ? Vector3.Dot(speed, camera.Right) : 0;
        Lean = Maths.SmoothDamp(Lean, -STEEPEST * Math.Clamp(aside / LEANS_MOST, -1, 1), ref _leanSpeed, SECONDS_TO_LEAN, float.PositiveInfinity, deltaTime);
        if (speed.Y < -WEIGHS_FROM)
        {
            _falls = Math.Max(_falls, -speed.Y);
        }
        else if (_falls > 0)
        {
            var weight = Math.Min(_falls, WEIGHS_MOST) / WEIGHS_MOST;
            _falls = 0;
            shake(new ImpulseDefinition { Strength = new Vector3(0.02f, 0.14f, 0) * weight, Duration = 0.35f });
        }
    }

    private void Blow(float speed)
    {
        if (_isWindy ? speed >= CALM : speed <= WINDY)
        {
            return;
        }
        // A wind that is just dying down must end before the next begins.
        if (!_isWindy && AudioManager.Existing?.IsLoopingSFXPlaying(WIND) == true)
        {
            return;
        }
        _isWindy = !_isWindy;
        if (_isWindy)
        {
            AudioManager.Existing?.PlayLoopingSFX(WIND, null, WIND, null, 1, fadeIn: true);
        }
        else
        {
            AudioManager.Existing?.StopLoopingSFX(WIND, fadeOut: true);
        }
    }
}
