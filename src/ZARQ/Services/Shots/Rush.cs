using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Characters;

namespace ZARQ.Shots;

/// <summary>
/// How it feels to be carried along, on whatever: the wind is heard, the picture leans into the bend, and who comes down from high up
/// shakes it.
/// </summary>
public sealed class Rush
{
    public const string WIND = "RideWind_LOOP";

    // In metres a second: from here on one hears the wind, and below that it dies down again.
    private const float WINDY = 5;
    private const float CALM = 2.5f;

    // In metres a second: whoever is faster was put elsewhere.
    private const float FASTEST = 45;

    // In metres a second, downwards: less is only a hop, and more weighs nothing more.
    private const float WEIGHS_FROM = 4;
    private const float WEIGHS_MOST = 14;

    // In degrees, at the speed at which it leans no further.
    private const float STEEPEST = 3;
    private const float LEANS_MOST = 12;
    private const float SECONDS_TO_LEAN = 0.35f;

    private Character _pup;
    private Vector3 _place;
    private float _leanSpeed;
    private float _falls;
    private bool _isWindy;

    /// <summary>In degrees, to the side to which the pup flies.</summary>
    public float Lean { get; private set; }

    /// <param name="camera">Who looks at it.</param>
    /// <param name="shake">Told when it comes down.</param>
    public void Update(Character pup, Transform camera, float deltaTime, Action<ImpulseDefinition> shake)
    {
        if (deltaTime <= 0)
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
        // One that is just dying down ends first.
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
