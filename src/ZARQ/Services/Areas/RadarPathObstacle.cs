using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Physics;

namespace ZARQ.GameScene;

/// <summary>Keeps the way that the radar shows out of a place, unless one is there already.</summary>
public sealed class RadarPathObstacle : SceneComponent
{
    [Authored]
    private List<PathObstacle> m_NavigationObstacles = [];

    /// <summary>A path that starts inside one of these colliders isn't led round the obstacle.</summary>
    [Authored]
    private List<Collider> m_BoundsColliders = [];

    public void TryEnableObstacle(Vector3 position)
    {
        if (IsWithinObstacle(position))
        {
            DisableObstacle();
        }
        else
        {
            EnableObstacle();
        }
    }

    public bool IsWithinObstacle(Vector3 position) => m_BoundsColliders.Exists(collider => Alive(collider) && collider.ClosestPoint(position) == position);

    public void EnableObstacle() => SwitchObstacles(true);

    public void DisableObstacle() => SwitchObstacles(false);

    private void SwitchObstacles(bool isOn)
    {
        foreach (var obstacle in m_NavigationObstacles)
        {
            if (Alive(obstacle))
            {
                obstacle.SceneObject.SetActive(isOn);
            }
        }
    }
}
