using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Minigames;

/// <summary>A film that is another each time the player has been through the game.</summary>
public sealed class VariedFilm : SceneComponent
{
    [Authored, Needed]
    private TimelinePlayer _film;

    [Authored, Needed]
    private MinigameDifficultyData _difficulty;

    /// <summary>The first time the first, and then round and round.</summary>
    [Authored]
    private List<TimelineAsset> _versions = [];

    protected override void OnFirstFrame() => _film.Asset = _versions[_difficulty.CompletedRuns % _versions.Count];
}
