using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Audio;

namespace ZARQ.Minigames.YOLF;

/// <summary>Sends a hen home by itself now and then, so that every game ends in time. A hen that is cornered flies.</summary>
public sealed class HomesickChickens : SceneComponent
{
    private readonly List<ChickenBehaviour> _waiting = [];

    /// <summary>Seconds until the last one sets out, if nobody drives them.</summary>
    [Authored]
    private float _patience = 94;

    /// <summary>Seconds after that until all hens that are still out fly home.</summary>
    [Authored]
    private float _longestWay = 14;

    /// <summary>Seconds between a fence and the pup until she flies, and from one such flight to the next.</summary>
    [Authored]
    private float _cornered = 1.6f;

    [Authored, Needed]
    private ChickenCoopArea _coop;

    private float _time;
    private float _lastFlight;

    public void UpdateHandler(float deltaTime, IReadOnlyCollection<ChickenBehaviour> chickens, int all)
    {
        _time += deltaTime;
        _waiting.Clear();
        foreach (var chicken in chickens)
        {
            if (chicken.IsInMeadow && chicken.CorneredTime > _cornered && _time > _lastFlight + _cornered)
            {
                _lastFlight = _time;
                SFX.Play("Cluck_1");
                _coop.TakeIn(chicken.CurrentWorldObject);
                return;
            }
            if (chicken.IsInMeadow && (!chicken.IsHomesick || _time > _patience + _longestWay))
            {
                _waiting.Add(chicken);
            }
        }
        if (_waiting.Count == 0 || _waiting.Count <= all * (1 - _time / _patience))
        {
            return;
        }
        var door = _coop.Transform.Position;
        var nearest = _waiting[0];
        foreach (var chicken in _waiting)
        {
            nearest = (chicken.Transform.Position - door).LengthSquared < (nearest.Transform.Position - door).LengthSquared ? chicken : nearest;
        }
        SFX.Play("Cluck_1");
        if (nearest.IsHomesick)
        {
            _coop.TakeIn(nearest.CurrentWorldObject);
        }
        else
        {
            nearest.GoHome(_coop.Transform);
        }
    }
}
