/*
 * Loads patterns below an anchor and keeps those that have arrived in _objectList, oldest first.
 * LoadPattern chooses a reference and starts the loading; OnLoaded later initializes the objects
 * and adds the pattern. DestroyPattern removes from the front, and DestroyAllPattern and Dispose
 * are built on it. Initialize has to come first: while the list is null, a pattern that arrives is
 * destroyed at once. After Dispose, another Initialize opens the generator again.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.PatternGeneration;

/// <summary>Fills a lane with things to collect, one pattern after the other, now and then with a better one.</summary>
public class SimplePatternGenerator : SceneComponent, IDisposable
{
    private const int MostDestroyedAtOnce = 100;

    private readonly record struct SPatternData(SceneObject Pattern, List<WorldObject> WorldObjects, PatternController PatternController);

    [Authored]
    private SimpleTileObject _tileData;

    [Authored]
    private bool _useBonusPatterns;

    /// <summary>The number of ordinary patterns between two bonus patterns.</summary>
    [Authored]
    private int _amountOfPatternsForBonus = 3;

    /// <summary>All objects rotate in step.</summary>
    [Authored]
    private bool _syncObjectRotation;

    /// <summary>Degrees a second.</summary>
    [Authored]
    private float _rotateSpeed = 40;

    // The oldest first; null while it is switched off.
    private List<SPatternData> _objectList;
    private AssetHandle<SceneObject> _handle;
    private int _currentSpawnedAmount;

    public void Initialize() => _objectList ??= [];

    /// <summary>A pattern comes to stand at the anchor as soon as it is loaded.</summary>
    public void LoadPattern(Transform anchor, bool isSpecial)
    {
        AssetReference pattern;
        // With _amountOfPatternsForBonus at 3, three calls raise the counter to 3, and the fourth
        // brings a bonus pattern and sets it to 0. A special request goes first: it still raises
        // the counter, and the bonus waits for the next ordinary request.
        if (_useBonusPatterns && !isSpecial && _currentSpawnedAmount >= _amountOfPatternsForBonus)
        {
            _currentSpawnedAmount = 0;
            pattern = IfAlive(_tileData)?.GetBonusPatternReference();
        }
        else
        {
            _currentSpawnedAmount += _useBonusPatterns ? 1 : 0;
            pattern = IfAlive(_tileData)?.GetPatternReference(isSpecial);
        }
        if (pattern is not null)
        {
            _handle = pattern.InstantiateAsync(anchor);
            _handle.Completed += OnLoaded;
        }
    }

    public void UpdatePattern(float deltaTime)
    {
        if (!_syncObjectRotation)
        {
            return;
        }
        // At 40 degrees a second, an update of 0.5 seconds turns this object by 20 degrees. Each
        // living PatternController is then handed the same angles, however late its pattern came.
        Transform.Rotation = Quaternion.AngleAxis(_rotateSpeed * deltaTime, Vector3.Up) * Transform.Rotation;
        _objectList?.ForEach(pattern => IfAlive(pattern.PatternController)?.UpdateObjectRotation(Transform.Euler));
    }

    /// <summary>Takes the oldest away.</summary>
    public void DestroyPattern()
    {
        if (_objectList is [var oldest, ..])
        {
            _objectList.RemoveAt(0);
            // The objects are disposed while they still exist; the pattern that carries them is
            // destroyed last.
            oldest.WorldObjects.ForEach(static thing => IfAlive(thing)?.Dispose());
            IfAlive(oldest.PatternController)?.Dispose();
            Destroy(oldest.Pattern);
        }
    }

    /// <summary>
    /// Leaves _objectList in place, unlike Dispose, so the generator goes on accepting patterns
    /// without another Initialize. One call takes away at most 100.
    /// </summary>
    public void DestroyAllPattern()
    {
        for (var i = 0; i < MostDestroyedAtOnce && _objectList is { Count: > 0 }; i++)
        {
            DestroyPattern();
        }
        if (_handle is { IsDone: false })
        {
            // It would come afterwards.
            _handle.Release();
        }
    }

    public void Dispose()
    {
        while (_objectList is { Count: > 0 })
        {
            DestroyPattern();
        }
        _objectList = null;
        // A load that is still under way must not report to a generator that has been closed.
        _handle?.Completed -= OnLoaded;
        if (_handle is { IsValid: true })
        {
            _handle.Release();
        }
        _handle = null;
        GC.SuppressFinalize(this);
    }

    private void OnLoaded(AssetHandle<SceneObject> handle)
    {
        handle.Completed -= OnLoaded;
        if (handle.Status != AssetStatus.Succeeded)
        {
            EngineLog.Error($"Handle failed: {handle}");
        }
        else if (!Alive(handle.Result))
        {
            EngineLog.Error($"Handle completed but Null asset: {handle}");
        }
        else if (_objectList is null)
        {
            // The generator was switched off while this piece was loading.
            Destroy(handle.Result);
        }
        else
        {
            var pattern = new SPatternData(handle.Result, [.. handle.Result.GetComponents<WorldObject>()], handle.Result.GetComponent<PatternController>());
            pattern.WorldObjects.ForEach(static thing => thing.TryInitialize());
            IfAlive(pattern.PatternController)?.Initialize(null);
            // Zero relative to the anchor, so the pattern stands on it and goes along when it
            // moves.
            handle.Result.Transform.LocalPosition = Vector3.Zero;
            _objectList.Add(pattern);
        }
    }
}
