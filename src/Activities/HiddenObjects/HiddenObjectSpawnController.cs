using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Assets;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>A piece of the shore, with other props and other hidden things each time.</summary>
public class HiddenObjectSpawnController : CameraSpawnObjectController
{
    /// <summary>A row of places.</summary>
    [Serializable]
    public class SpawnLane
    {
        [Authored]
        private AssetReference _collectibleAssetReference;

        /// <summary>Whether things to find may also lie in the open.</summary>
        [Authored]
        private bool m_SpawnCollectiblesOnPropAnchor;

        // The places that are still free.
        [Authored]
        private List<LocalAssetAnchor> m_CollectiblePropAnchor = [];

        [Authored]
        private RandomAddressableSelector m_PropKeySelector;

        /// <returns>The anchors whose assets must be loaded.</returns>
        public List<LocalAssetAnchor> SpawnObjects(int collectibles, int props, float behindPropsOdds, out int placed)
        {
            placed = 0;
            m_CollectiblePropAnchor.Shuffle();
            List<LocalAssetAnchor> hiding = [];
            for (var i = 0; i < props && m_CollectiblePropAnchor.Count > 0; i++)
            {
                var place = Take(m_CollectiblePropAnchor);
                place.AssetReference = m_PropKeySelector.GetAssetReference();
                hiding.Add(place);
            }
            List<LocalAssetAnchor> all = [.. hiding];
            hiding.Shuffle();
            for (var i = 0; i < collectibles; i++)
            {
                if (SharedRandom.Value < behindPropsOdds)
                {
                    if (hiding.Count > 0)
                    {
                        IfAlive(Take(hiding).GetComponent<CollectibleSpawnAssetAction>())?.SpawnCollectible = true;
                        placed++;
                    }
                }
                else if (m_SpawnCollectiblesOnPropAnchor && m_CollectiblePropAnchor.Count > 0)
                {
                    var place = Take(m_CollectiblePropAnchor);
                    place.AssetReference = _collectibleAssetReference;
                    all.Add(place);
                    placed++;
                }
            }
            return all;
        }

        private static LocalAssetAnchor Take(List<LocalAssetAnchor> from)
        {
            var first = from[0];
            from.RemoveAt(0);
            return first;
        }
    }

    /// <summary>The objects stay in the places that content gives them, without a game that hides them.</summary>
    [Authored]
    protected bool m_UsePresetAnchors;

    [Authored]
    protected SpawnLane m_LaneOne = new();

    [Authored]
    protected SpawnLane m_LaneTwo = new();

    /// <summary>A part of the background, for every other piece.</summary>
    [Authored]
    protected LocalAssetAnchor m_BackgroundAnchor;

    protected HiddenObjectGameController m_HiddenObjectGameController;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        if (!m_UsePresetAnchors)
        {
            m_HiddenObjectGameController = WorldObjectService.GetFirstWorldObjectWithTag(eWorldObjectTag.HIDDEN_OBJECT_GAME)?.GetController<HiddenObjectGameController>();
            if (!Alive(m_HiddenObjectGameController))
            {
                return;
            }
            var anchors = Choose(m_HiddenObjectGameController.DifficultyData.GetDifficulty());
            worldObject.GetBehaviours<LocalAssetBehaviour>().ForEach(loads => loads.Anchors = anchors);
        }
        OnSetupDone();
        m_InstantiationCompleted = true;
    }

    private LocalAssetAnchor[] Choose(HiddenObjectDifficultyData.DifficultySetting difficulty)
    {
        var props = SharedRandom.Range(difficulty.PropsToSpawnPerSection.Min, difficulty.PropsToSpawnPerSection.Max);
        var collectibles = SharedRandom.Range(difficulty.CollectiblesToSpawnPerSection.Min, difficulty.CollectiblesToSpawnPerSection.Max);
        var anchors = m_LaneOne.SpawnObjects(collectibles / 2, props, difficulty.CollectiblesBehindPropsOdds, out var placed);
        anchors.AddRange(m_LaneTwo.SpawnObjects(collectibles - placed, 0, 0, out _));
        if (m_HiddenObjectGameController.ObjectsSpawned % 2 == 0 && Alive(m_BackgroundAnchor))
        {
            anchors.Add(m_BackgroundAnchor);
        }
        return [.. anchors];
    }
}
