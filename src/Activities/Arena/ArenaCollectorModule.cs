using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>A layout of the field: the props on it, the biscuits that never sink, and the places that must stay within reach.</summary>
public class ArenaCollectorModule : SceneComponent
{
    private const float ABOVE = 5;
    private const float FAR = 1000;

    [Authored]
    protected SceneObject m_ModuleGO;

    /// <summary>Holds the places on top of the props.</summary>
    [Authored]
    protected SceneObject m_ModuleAnchorContainer;

    [Authored]
    protected List<ArenaCollectorTile> m_ImmuneTiles = [];

    [Authored]
    protected List<Transform> m_ModuleCollectibleAnchors = [];

    [Authored]
    protected List<Transform> m_ModuleNavMeshAnchors = [];

    public IReadOnlyList<Transform> ModuleCollectibleAnchors => m_ModuleCollectibleAnchors;

    public List<Transform> ModuleNavMeshAnchors => m_ModuleNavMeshAnchors;

    public void Initialize()
    {
        m_ImmuneTiles.ForEach(static tile => tile.IsIndestructible = true);
        IfAlive(m_ModuleGO)?.SetActive(true);
    }

    public void Reset() => IfAlive(m_ModuleGO)?.SetActive(false);

    /// <summary>Finds the places on top of the props, while a layout is made.</summary>
    public void GenerateModuleAnchors()
    {
        foreach (var old in m_ModuleAnchorContainer.Transform.Children)
        {
            Destroy(old.SceneObject);
        }
        m_ModuleCollectibleAnchors.Clear();
        var hits = new RayHit[1];
        foreach (var tile in m_ImmuneTiles)
        {
            var from = tile.TileCollectibleAnchor.Position + Vector3.Up * ABOVE;
            if (Queries.Ray(new Ray(from, Vector3.Down), hits, FAR, LayerConstants.LayerMasks.TERRAIN) == 0)
            {
                m_ModuleCollectibleAnchors.Add(null);
                continue;
            }
            var place = new SceneObject("ModuleAnchor").Transform;
            place.SetParent(m_ModuleAnchorContainer.Transform);
            place.Position = hits[0].Point;
            place.Rotation = Quaternion.FromTo(Vector3.Up, hits[0].Normal);
            m_ModuleCollectibleAnchors.Add(place);
        }
    }
}
