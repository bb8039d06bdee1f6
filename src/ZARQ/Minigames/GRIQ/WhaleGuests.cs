using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Brings all clean whales back for the last bath. They spout together, then dive.</summary>
/// <param name="release">Called with each whale that has left.</param>
internal sealed class WhaleGuests(Action<GRIQWhale> release)
{
    // In seconds.
    private const float Stays = 10;
    private const float BetweenSpouts = 0.45f;

    private const string SpoutSound = "ZARQ_GRIQ_CleanWhaleOUT";
    private const int SpoutsPerSound = 4;

    // Round the one that is washed, as seen from the boat.
    private static readonly Vector3[] s_places = [new(-5.6f, -0.45f, 12), new(6.2f, -0.45f, 12.6f), new(-2.4f, -0.45f, 17.5f), new(3.6f, -0.45f, 18)];

    private readonly List<GRIQWhale> _whales = [];
    private readonly List<SceneObject> _looks = [];
    private float _stays;
    private int _spouts;

    public bool HaveCome { get; private set; }

    public void Come(IEnumerable<GRIQWhale> whales, Transform sea)
    {
        HaveCome = true;
        foreach (var (whale, place) in whales.Zip(s_places))
        {
            whale.ChangeLooks(_looks);
            whale.HideSpots();
            whale.Transform.SetParent(sea, keepWorldPose: false);
            whale.Transform.SetLocalPose(place, Quaternion.FromEuler(0, 180 - place.X * 4, 0));
            whale.PlayTransitionIn(null);
            _whales.Add(whale);
        }
    }

    public void Update(float deltaTime)
    {
        if (_whales.Count == 0 || _stays > Stays)
        {
            return;
        }
        _stays += deltaTime;
        if (_stays > Stays)
        {
            _whales.ForEach(whale => whale.PlayTransitionOut(() => release(whale)));
            _whales.Clear();
        }
        else if (_stays > _spouts * BetweenSpouts)
        {
            var whale = _whales[_spouts % _whales.Count];
            whale.PlaySmallSquirt();
            whale.PlayHeartParticles();
            if (_spouts++ % SpoutsPerSound == 0)
            {
                AudioManager.Existing?.PlaySFX(SpoutSound);
            }
        }
    }
}
