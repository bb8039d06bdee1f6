using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Rocks, of which one of several kinds is seen.</summary>
public sealed class GRIQObstacleRocks : GRIQObstacle
{
    [Authored]
    private List<SceneObject> m_RockObjects = [];

    public override void OnSpawn()
    {
        base.OnSpawn();
        var shown = SharedRandom.Range(0, m_RockObjects.Count);
        for (var i = 0; i < m_RockObjects.Count; i++)
        {
            m_RockObjects[i].SetActive(i == shown);
        }
    }
}
