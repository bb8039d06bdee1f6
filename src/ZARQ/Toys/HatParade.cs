using System.Collections.Generic;
using Engine;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.Toys;

/// <summary>Puts one hat after the other on all pups below it, each on another pup, to see that it sits well.</summary>
public sealed class HatParade : SceneComponent
{
    [Authored]
    private List<string> _hats = [];

    /// <summary>Seconds for each hat.</summary>
    [Authored]
    private float _time = 1;

    private float _left;
    private int _next;

    protected override void OnFrame()
    {
        _left -= Clock.Delta;
        if (_left > 0)
        {
            return;
        }
        _left = _time;
        var shift = _next++;
        foreach (var pup in GetComponentsInChildren<CharacterHatController>())
        {
            pup.ResetCustomHat();
            pup.EquipWithDynamicHat(_hats[shift++ % _hats.Count]);
        }
    }
}
