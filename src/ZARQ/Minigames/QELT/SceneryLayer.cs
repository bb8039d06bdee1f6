using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

/// <summary>Things of a section that stand equally far away. Each place gets one of several.</summary>
public class SceneryLayer : SceneComponent, IDisposable
{
    [Authored]
    protected List<Transform> m_SpawnAnchors = [];

    /// <summary>The things that can stand in this layer.</summary>
    [Authored]
    protected List<SceneObject> m_PossibleSceneryAssets = [];

    [Authored]
    protected bool m_CanSpawnCows = true;

    protected readonly List<SceneryAsset> m_Assets = [];

    public bool CanSpawnCows => m_CanSpawnCows;

    public virtual void SpawnAssets(Dictionary<string, SceneObject> previousAssets) => m_SpawnAnchors.ForEach(anchor => SpawnAsset(anchor, previousAssets));

    /// <summary>The free hiding places, in random order.</summary>
    public virtual List<CowSpawnAnchor> GetCowSpawnAnchors()
    {
        var anchors = m_Assets.SelectMany(static asset => asset.CowSpawnAnchors).Where(static anchor => anchor.IsFree).ToList();
        anchors.Shuffle();
        return anchors;
    }

    public virtual void SpawnCows(int cowsToSpawn, WorldObject cow)
    {
        for (var places = GetCowSpawnAnchors(); cowsToSpawn > 0 && places.Count > 0; cowsToSpawn--)
        {
            SpawnApart(places, cow);
        }
    }

    public virtual void Dispose() => m_Assets.ForEach(static asset => asset.Dispose());

    /// <summary>Takes the place that is furthest from all other cows, so that the street is nowhere empty for long.</summary>
    protected static void SpawnApart(List<CowSpawnAnchor> places, WorldObject cow)
    {
        var place = places.MaxBy(static place => CowObjectController.All.Select(other => Vector3.Distance(other.Transform.Position, place.Transform.Position)).DefaultIfEmpty().Min());
        place.SpawnCow(cow);
        places.Remove(place);
    }

    protected void SpawnAsset(Transform anchor, Dictionary<string, SceneObject> previousAssets)
    {
        var name = SceneObject.Name;
        var chosen = m_PossibleSceneryAssets.Where(asset => asset != previousAssets.GetValueOrDefault(name)).ToList().GetRandomValue(null);
        if (Alive(chosen))
        {
            previousAssets[name] = chosen;
            Place(chosen, anchor);
        }
    }

    protected SceneryAsset Place(SceneObject asset, Transform anchor)
    {
        var placed = Instantiate(asset, anchor).GetComponent<SceneryAsset>();
        m_Assets.Add(placed);
        return placed;
    }
}
