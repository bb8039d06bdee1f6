using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Minigames;

/// <summary>Shows one of several things, another each time the player has been through the game: a sun at noon, or one that sets.</summary>
public sealed class VariedScene : SceneComponent
{
    [Authored, Needed]
    private MinigameDifficultyData _difficulty;

    /// <summary>The first time the first, and then round and round.</summary>
    [Authored]
    private List<SceneObject> _variants = [];

    protected override void OnCreated()
    {
        for (var i = 0; i < _variants.Count; i++)
        {
            _variants[i].SetActive(i == _difficulty.CompletedRuns % _variants.Count);
        }
    }
}
