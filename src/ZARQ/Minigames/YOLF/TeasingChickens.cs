using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Minigames.YOLF;

/// <summary>
/// The last hens don't have to be looked for: they come by themselves, and run rings round the pup for some seconds, all feathers
/// and noise. Then they race each other home.
/// </summary>
public sealed class TeasingChickens : SceneComponent
{
    /// <summary>So many are left when it begins.</summary>
    [Authored]
    private int _last = 3;

    /// <summary>In seconds, once they are with the pup.</summary>
    [Authored]
    private float _duration = 9;

    /// <summary>In metres round the pup, and degrees a second.</summary>
    [Authored]
    private float _ring = 3.4f;

    [Authored]
    private float _speed = 95;

    /// <summary>Seconds between two who cluck, and lose feathers.</summary>
    [Authored]
    private float _noisy = 0.7f;

    [Authored]
    private string _voiceOver = "";

    [Authored, Needed]
    private ChickenCoopArea _coop;

    private readonly List<ChickenBehaviour> _teasing = [];
    private float _lasts;
    private float _untilNoise;
    private bool _isOver;

    /// <summary>They are on their way to the pup, or with it.</summary>
    public bool IsTeasing => _teasing.Count > 0 && !_isOver;

    public void UpdateHandler(float deltaTime, IReadOnlyCollection<ChickenBehaviour> chickens, int left, Transform pup)
    {
        if (_isOver || left > _last)
        {
            return;
        }
        if (_teasing.Count == 0)
        {
            VOController.PlayVoiceOver(_voiceOver);
        }
        _teasing.Clear();
        foreach (var chicken in chickens)
        {
            if (chicken.IsInMeadow)
            {
                _teasing.Add(chicken);
            }
        }
        _isOver = _teasing.Count == 0 || _lasts > _duration;
        // Whoever is far away has to come first.
        var areThere = _lasts > 0;
        for (var i = 0; i < _teasing.Count; i++)
        {
            var place = pup.Position + Quaternion.FromEuler(0, _lasts * _speed + i * 360f / _teasing.Count, 0) * Vector3.Forward * _ring;
            _teasing[i].TeasesAt = _isOver ? null : place;
            if (_isOver)
            {
                _teasing[i].GoHome(_coop.Transform);
            }
            areThere |= Vector3.Distance(_teasing[i].Transform.Position, pup.Position) < _ring * 2;
        }
        _lasts += areThere ? deltaTime : 0;
        _untilNoise -= deltaTime;
        if (_untilNoise < 0 && _teasing.Count > 0)
        {
            _untilNoise = _noisy;
            _teasing[(int)(_lasts / _noisy) % _teasing.Count].TriggerBehavior();
        }
    }
}
