using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Minigames;

/// <summary>A film that ends in another way each time the player has been through the game.</summary>
public sealed class VariedFilm : SceneComponent
{
    [Authored, Needed]
    private TimelinePlayer _film;

    [Authored, Needed]
    private MinigameDifficultyData _difficulty;

    /// <summary>The first time the first, and then round and round.</summary>
    [Authored]
    private List<TimelineAsset> _endings = [];

    protected override void OnFirstFrame() => _film.Asset = _endings[_difficulty.CompletedRuns % _endings.Count];
}
