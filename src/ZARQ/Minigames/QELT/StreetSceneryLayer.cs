using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

/// <summary>The pavement: some places have things to hide behind, and on the others a cow stands as if nobody could see her.</summary>
public sealed class StreetSceneryLayer : SceneryLayer
{
    [Authored, Needed]
    private QELTDifficultyData m_QELTDifficultyData;

    [Authored, Needed]
    private SceneObject m_EmptySceneryAsset;

    private readonly List<CowSpawnAnchor> m_NonPropSpawnAnchors = [];

    public override void SpawnAssets(Dictionary<string, SceneObject> previousAssets)
    {
        m_SpawnAnchors.Shuffle();
        var props = m_QELTDifficultyData.GetDifficulty().m_PropsToSpawnPerSection.GetRandomValue();
        for (var i = 0; i < m_SpawnAnchors.Count; i++)
        {
            if (i < props)
            {
                SpawnAsset(m_SpawnAnchors[i], previousAssets);
            }
            else
            {
                m_NonPropSpawnAnchors.AddRange(Place(m_EmptySceneryAsset, m_SpawnAnchors[i]).CowSpawnAnchors);
            }
        }
    }

    public override void SpawnCows(int cowsToSpawn, WorldObject cow)
    {
        var open = m_NonPropSpawnAnchors.FindAll(static anchor => anchor.IsFree);
        var behind = GetCowSpawnAnchors().Except(open).ToList();
        for (; cowsToSpawn > 0 && behind.Count + open.Count > 0; cowsToSpawn--)
        {
            var places = open.Count == 0 || (behind.Count > 0 && SharedRandom.Value < m_QELTDifficultyData.GetDifficulty().m_CowsBehindPropsOdds) ? behind : open;
            SpawnApart(places, cow);
        }
    }
}
