/*
 * Turns a stored list of tile types into objects standing in the left, middle and right lanes of a
 * track piece. Initialize comes first: it starts loading the visuals and builds the runtime
 * patterns. GeneratePattern then chooses a pattern and spreads its tiles over _grid, from which
 * PlaceObjects takes a pooled object for each cell that has a visual and adds it to the caller's
 * list. ReturnAssetToPool hands objects back, and PrepareRestart loads the visuals again.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Gameplay.Tracks;
using ZARQ.Racing;
using static ZARQ.PatternGeneration.DeterministicTileObject;

namespace ZARQ.PatternGeneration;

/// <summary>Fills the lanes of a piece of track with an arrangement that somebody has drawn.</summary>
public sealed class DeterministicPatternGenerator : SceneComponent, IDisposable
{
    /// <summary>So many rows stay empty at both ends of a piece.</summary>
    public const int GridBufferRatio = 2;

    [Authored]
    private DeterministicTileObject m_TileData;

    /// <summary>For developers: the piece named below always gets the same pattern.</summary>
    [Authored]
    private bool m_DebugPatternInGame;

    [Authored]
    private ePatternDifficulty m_DebugDifficulty = ePatternDifficulty.EASY;

    /// <summary>The name of the piece.</summary>
    [Authored]
    private string m_DebugTrackID = "";

    /// <summary>Below zero for any.</summary>
    [Authored]
    private int m_DebugPatternIndex = -1;

    private readonly PatternGeneratorLoader _poolLoader = new();
    private Transform m_VisualsAnchor;
    private TrackPath m_TrackPath_Left;
    private TrackPath m_TrackPath_Center;
    private TrackPath m_TrackPath_Right;
    private eTileType[,] _grid;

    // A copy, as the game removes patterns that have been used and adds those of the configuration.
    private DeterministicTileObject _runtimeTileData;
    private List<TracksPattern> _runtimePatterns = [];
    private Action _patternLoaderCompleted;

    public void Initialize(Action onLoaderCompleted)
    {
        // Stored before loading starts, as the callback in LoadVisuals reads this field at the
        // moment the loader completes.
        _patternLoaderCompleted = onLoaderCompleted;
        LoadVisuals();
        _runtimeTileData = Instantiate(m_TileData);
        SetupRuntimePatterns(_runtimeTileData.PatternSetup, TileObjectOverrides.Instance.Overrides);
    }

    /// <summary>Fills the lanes of a piece with a pattern.</summary>
    /// <param name="pickups">All objects of the pattern are added here.</param>
    /// <param name="patternIndex">Below zero for a pattern that hasn't been used yet.</param>
    public void GeneratePattern(ePatternDifficulty difficulty, TrackPieceComponent track, List<ObjectData> pickups, int patternIndex = -1)
    {
        // PlaceObjects reads the lanes from these fields. The other overload takes no paths, so a
        // direct call to it works on the lanes stored here last.
        var lanes = track.PathGenerator;
        (m_TrackPath_Left, m_TrackPath_Center, m_TrackPath_Right) = (lanes.LeftPath, lanes.CenterPath, lanes.RightPath);
        GeneratePattern(difficulty, track.SceneObject.Name, pickups, out _, track.Transform, patternIndex);
    }

    /// <inheritdoc cref="GeneratePattern(ePatternDifficulty, TrackPieceComponent, List{ObjectData}, int)"/>
    public void GeneratePattern(ePatternDifficulty difficulty, string trackID, List<ObjectData> pickups, out string patternName, Transform anchor, int patternIndex = -1)
    {
        m_VisualsAnchor = anchor;
        // Objects on pieces that have been destroyed are destroyed too.
        _poolLoader.ForgetDestroyed();
        // Cells begin as NONE, the zero value, so they stay empty where a pattern is too short or
        // none is found.
        _grid = new eTileType[_runtimeTileData.GridWidth, _runtimeTileData.GridHeight];
        // The name has to match exactly here, while GetPattern only looks for a name contained in
        // trackID.
        if (m_DebugPatternInGame && m_DebugTrackID == trackID)
        {
            (patternIndex, difficulty) = (m_DebugPatternIndex, m_DebugDifficulty);
        }
        if (GetPattern(difficulty, trackID, out patternName, patternIndex) is { } tiles)
        {
            // Tiles beyond the size of the grid are ignored.
            for (var i = 0; i < Math.Min(tiles.Count, _grid.Length); i++)
            {
                // Tiles are stored row by row: with a width of 3, tile 7 lands in column 7 % 3 = 1
                // and row 7 / 3 = 2.
                _grid[i % _runtimeTileData.GridWidth, i / _runtimeTileData.GridWidth] = tiles[i];
            }
        }
        PlaceObjects(pickups);
        _grid = null;
    }

    /// <returns>Null where there is no arrangement.</returns>
    public List<eTileType> GetPattern(ePatternDifficulty difficulty, string trackID, out string patternName, int patternIndex = -1)
    {
        patternName = DifficultyPattern.NoPattern;
        // The first entry whose name occurs in trackID wins, so "Curve (GENERATED)" still finds
        // "Curve". Where one name contains another, the order of the entries decides.
        var patterns = _runtimePatterns.Find(track => trackID.Contains(track.m_Name, StringComparison.Ordinal))?.m_TracksPatterns.Find(one => one.m_Name == difficulty);
        if (patterns is null)
        {
            return null;
        }
        if (patternIndex < 0)
        {
            return patterns.GetRandomAvailablePattern(out patternName);
        }
        // A pattern asked for by its index isn't marked as used, and an index past the end throws.
        patternName = patterns.m_DifficultyPattern[patternIndex].m_Name;
        return patterns.m_DifficultyPattern[patternIndex].m_Tiles;
    }

    public void ReturnAssetToPool(InteractableObjectData taken) => _poolLoader.ReturnAssetToPool(taken);

    public void PrepareRestart()
    {
        _poolLoader.PrepareRestart();
        LoadVisuals();
    }

    public void Dispose()
    {
        // Clearing the callback along with the copy means that a load completing after this calls
        // nobody.
        Destroy(IfAlive(_runtimeTileData));
        (_runtimeTileData, _patternLoaderCompleted) = (null, null);
        _poolLoader.Dispose();
        GC.SuppressFinalize(this);
    }

    internal void SetupRuntimePatterns(List<TracksPattern> basePatternSetup, List<TrackPieceOverrideData> overrides)
    {
        // Only the list is new. Its entries are those of basePatternSetup, so Apply changes them
        // for whoever holds that list too, which is why Initialize passes the patterns of the
        // instantiated copy.
        _runtimePatterns = [.. basePatternSetup];
        foreach (var change in overrides)
        {
            if (_runtimePatterns.Find(track => track.m_Name == change.TrackPieceName) is { } track)
            {
                Apply(change, track);
            }
        }
    }

    private static void Apply(TrackPieceOverrideData change, TracksPattern track)
    {
        // Removals run before additions, so an added pattern with the name of a removed one goes
        // in as a new, unchanged entry instead of being removed again.
        foreach (var difficulty in track.m_TracksPatterns)
        {
            difficulty.m_DifficultyPattern.RemoveAll(pattern => change.HasRemovalOverride(new PatternOverride(difficulty.m_Name, pattern.m_Name)));
        }
        foreach (var added in change.AddedPatternOverrides)
        {
            if (track.m_TracksPatterns.Find(difficulty => difficulty.m_Name == added.PatternDifficulty)?.m_DifficultyPattern is not { } patterns)
            {
                continue;
            }
            if (patterns.Find(pattern => pattern.m_Name == added.PatternName) is { } changed)
            {
                // Only the tiles are replaced; the pattern keeps its place in the list and its
                // used mark.
                changed.m_Tiles = added.Tiles;
            }
            else
            {
                patterns.Add(new TrackPiecePattern(added.PatternName, added.Tiles));
            }
        }
    }

    private void LoadVisuals() => _poolLoader.Initialize(Transform, m_TileData.Visuals, () => _patternLoaderCompleted?.Invoke());

    private void PlaceObjects(List<ObjectData> pickups)
    {
        var (width, height) = (_grid.GetLength(0), _grid.GetLength(1));
        for (var row = 0; row < height; row++)
        {
            for (var column = 0; column < width; column++)
            {
                // A tile without a visual gives a null reference; whenever no interactable object
                // comes back, the cell stays empty.
                if (_poolLoader.GetAssetFromPool(_runtimeTileData.GetVisualReference(_grid[column, row])) is not InteractableObjectData { Object: { } thing } placed)
                {
                    continue;
                }
                var lane = column switch { 0 => m_TrackPath_Left, 1 => m_TrackPath_Center, _ => m_TrackPath_Right };
                // The buffer rows count at both ends: with a height of 6, row 0 lies at 2 / 10 =
                // 0.2 of the lane and row 5 at 7 / 10 = 0.7.
                var ratio = (row + GridBufferRatio) / (height + 2f * GridBufferRatio);
                // The thing faces the pup that comes along the lane.
                thing.Transform.SetPose(lane.GetPointOnPath(ratio), Quaternion.Look(-lane.Transform.DirectionToWorld(lane.GetLocalForward(ratio)), lane.GetWorldUp(ratio)));
                if (Alive(m_VisualsAnchor))
                {
                    thing.Transform.SetParent(m_VisualsAnchor, keepWorldPose: true);
                }
                // Runs only once the object has its final pose and parent.
                placed.WorldObjectData?.TryInitialize();
                pickups.Add(placed);
            }
        }
    }
}
