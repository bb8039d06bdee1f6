/*
 * Turns the parsed map into scene objects, one for each entry of m_MeshDatas, which the steps of
 * GenerateMap fill and alter in turn. Sea floors are copied from the water outlines first, while
 * these still have their gathered shape, because MoveBlendPoints then edits each outline in place
 * with a distance of its own. GeneratePolyShapes comes last and makes meshes from the finished
 * outlines. Which ground overlaps which is decided by HasBlendIn and HasBlendOut from the
 * priorities in m_Settings.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Mathematics;
using ZARQ.Utilities;

namespace Tiles;

/// <summary>From outlines to ground that is seen and driven on.</summary>
public partial class TerrainBuilder
{
    public const int CORNER_VERTICES = 3;
    public const int SEA_FLOOR_VERTICES = 2;
    public const float SHORE_DISTANCE = 0.4f;

    private const float UsualBlendDistance = 0.4f;

    /// <summary>Builds the whole map. Objects of an earlier call stay until <see cref="ClearGeneratedMap"/>.</summary>
    public void GenerateMap()
    {
        if (m_JsonFile is null)
        {
            return;
        }
        ParseJson();
        GatherTileEdges();
        GatherMeshEdges();
        AddSeaFloor();
        MoveBlendPoints();
        GeneratePolyShapes();
    }

    public void ClearGeneratedMap()
    {
        // Counting down keeps the remaining indices valid while children disappear. This removes
        // all children of the transform, not just generated ones.
        for (var i = Transform.ChildCount - 1; i >= 0; i--)
        {
            DestroyNow(Transform.GetChild(i).SceneObject);
        }
        m_TileDatas = null;
        m_MeshDatas.Clear();
    }

    /// <summary>Below water that one can drive into lies sand.</summary>
    public void AddSeaFloor()
    {
        // Collected apart, since adding to m_MeshDatas inside the loop over it would throw.
        var floors = new List<TerrainMeshData>();
        foreach (var mesh in m_MeshDatas)
        {
            // The first edge speaks for the whole mesh, so an outline must have at least one edge.
            // Land has no liquid property and fails the pattern.
            if (m_Settings.GetLiquidProperty(mesh.Edges[0].TerrainType) is { DrivableDepth: > 0 and var depth })
            {
                floors.Add(new TerrainMeshData { Edges = Lower(mesh.Edges, depth), Holes = mesh.Holes.ConvertAll(hole => Lower(hole, depth)) });
            }
        }
        m_MeshDatas.AddRange(floors);
    }

    public void MoveBlendPoints()
    {
        foreach (var mesh in m_MeshDatas)
        {
            MoveBlendPoints(mesh.Edges);
            mesh.Holes.ForEach(MoveBlendPoints);
        }
    }

    /// <summary>Where another terrain overlaps this one, moves the outline inwards and rounds the corners that appear.</summary>
    public void MoveBlendPoints(List<TerrainEdge> outline)
    {
        var terrain = outline[0].TerrainType;
        var isSeaFloor = terrain == (int)eTerrainType.Sand_Wet;
        var corner = isSeaFloor ? SEA_FLOOR_VERTICES : CORNER_VERTICES;
        for (var i = 0; i < outline.Count;)
        {
            // Both neighbours are fetched before anything is inserted, as insertions shift the
            // indices.
            TerrainEdge edge = outline[i], before = At(i - 1), after = At(i + 1);
            if (HasBlendIn(edge))
            {
                var isLiquid = m_Settings.GetLiquidProperty(terrain) is not null;
                // A liquid withdraws by its own distance, land by that of the neighbour running
                // over it.
                var distance = isSeaFloor ? SHORE_DISTANCE : GetBlendDistance(isLiquid ? terrain : edge.NeighbourTerrainType);
                // If the previous edge is overlapped too, its own MoveEnd moves the shared corner;
                // moving it here as well would shift it twice.
                if (!HasBlendIn(before))
                {
                    // MoveStart inserts in front of this edge, so i has to follow it. With i = 4
                    // and three arc edges on both sides, the edge moves to 7, its end arc takes 8
                    // to 10, and the loop goes on at 11.
                    i += MoveStart(i, edge, before, distance);
                }
                i += 1 + MoveEnd(i, edge, after, distance);
            }
            else if (HasBlendOut(edge) && HasBlendOut(after) && GetTurnAngle(edge, after) < 0)
            {
                // This ground runs over others on both sides of a corner that points into it.
                var distance = GetBlendDistance(edge.TerrainType);
                Vector3 right = edge.Right, next = after.Right, middle = Turn(right, next, 0.5f);
                // The pivot lies at the blend distance from both edges, so the arc meets each of
                // them smoothly. At a right angle and 0.4, it is 0.4 back along both, about 0.57
                // from the corner.
                var pivot = edge.B - middle * (distance / Vector3.Dot(middle, right));
                (edge.B, after.A) = (pivot + right * distance, pivot + next * distance);
                InsertRoundedCorners(outline, edge, i + 1, pivot, right, next, distance, corner);
                // Steps over the new arc edges, which carry the same terrain types and would
                // otherwise be treated again.
                i += 1 + corner;
            }
            else
            {
                i++;
            }
        }

        // The outline is a closed ring: the edge before the first is the last.
        TerrainEdge At(int index) => outline[MathFunctionsUtility.Modulo(index, outline.Count)];

        // Both return the number of edges that they have added.
        int MoveStart(int at, TerrainEdge edge, TerrainEdge before, float distance)
        {
            var (right, back) = (edge.Right, (before.A - before.B).Normalized);
            if (GetTurnAngle(before, edge) > 0)
            {
                // Slides the corner along the previous edge, which keeps its line. Dividing by the
                // dot product makes the slide long enough on slanted corners: at 0.5 it is twice
                // the distance.
                edge.A = before.B = edge.A + back * (distance / Vector3.Dot(right, back));
                return 0;
            }
            var pivot = edge.A;
            (edge.A, before.B) = (pivot + right * distance, pivot + back * distance);
            // The arc runs from the shortened end of the previous edge to the moved start of this
            // one, so the ring stays closed.
            InsertRoundedCorners(outline, edge, at, pivot, back, right, distance, corner);
            return corner;
        }

        int MoveEnd(int at, TerrainEdge edge, TerrainEdge after, float distance)
        {
            var (right, pivot, turn) = (edge.Right, edge.B, GetTurnAngle(edge, after));
            Vector3 end;
            if (!HasBlendIn(after))
            {
                // The next edge is not overlapped and must keep its line, so the corner may only
                // move along it.
                end = (after.B - after.A).Normalized;
                if (turn > 0)
                {
                    edge.B = after.A = pivot + end * (distance / Vector3.Dot(right, end));
                    return 0;
                }
            }
            else if (turn >= 0)
            {
                var middle = Turn(right, after.Right, 0.5f).Normalized;
                // Both edges move inwards and meet on the bisector. At a right angle the corner
                // moves by distance / 0.707 to be the full distance from each.
                edge.B = after.A = pivot + middle * (distance / Vector3.Dot(middle, right));
                return 0;
            }
            else
            {
                end = after.Right;
            }
            (edge.B, after.A) = (pivot + right * distance, pivot + end * distance);
            InsertRoundedCorners(outline, edge, at + 1, pivot, right, end, distance, corner);
            return corner;
        }
    }

    /// <summary>Puts an arc round a point between two edges.</summary>
    public static void InsertRoundedCorners(List<TerrainEdge> outline, TerrainEdge edge, int at, Vector3 pivot, Vector3 start, Vector3 end, float blendDistance, int numCornerVertices)
    {
        // Straight back there are two ways round.
        var way = Vector3.Angle(start, end) == 180 && Vector3.SignedAngle(start, Turn(start, end, 0.5f), Vector3.Up) > 0 ? -1 : 1;
        // Each edge ends at the ratio where the next starts. Three edges over 90 degrees cover 30
        // each, from start at ratio 0 to end at ratio 1.
        for (var k = 0; k < numCornerVertices; k++)
        {
            outline.Insert(at + k, new TerrainEdge
            {
                A = pivot + Turn(start, end, way * k / (float)numCornerVertices).Normalized * blendDistance,
                B = pivot + Turn(start, end, way * (k + 1) / (float)numCornerVertices).Normalized * blendDistance,
                TerrainType = edge.TerrainType, NeighbourTerrainType = edge.NeighbourTerrainType, Normal = edge.Normal,
            });
        }
    }

    /// <summary>Whether the neighbouring terrain overlaps this one.</summary>
    public bool HasBlendIn(TerrainEdge edge)
        => edge.NeighbourTerrainType != -1 && IsSoft(edge.TerrainType) && Rank(edge.NeighbourTerrainType) < Rank(edge.TerrainType);

    /// <summary>Whether this terrain overlaps the neighbouring one.</summary>
    public bool HasBlendOut(TerrainEdge edge)
        => edge.NeighbourTerrainType != -1 && IsSoft(edge.NeighbourTerrainType) && Rank(edge.TerrainType) < Rank(edge.NeighbourTerrainType);

    /// <summary>
    /// The usual distance applies only if the terrain has neither a terrain nor a liquid property;
    /// a tiling of 0 counts as found.
    /// </summary>
    public float GetBlendDistance(int terrain)
        => m_Settings.GetTerrainProperty(terrain)?.BlendTiling.Y ?? m_Settings.GetLiquidProperty(terrain)?.Tiling.Y ?? UsualBlendDistance;

    public void GeneratePolyShapes()
    {
        for (var i = 0; i < m_MeshDatas.Count; i++)
        {
            var data = m_MeshDatas[i];
            var terrain = (eTerrainType)data.Edges[0].TerrainType;
            var made = new SceneObject(terrain.ToString(), Transform) { Layer = SceneObject.Layer };
            // Shifts by half the map's extent on X and Z: a map ten tiles wide moves five tile
            // widths towards negative X.
            made.Transform.LocalPosition = new Vector3(m_MapSize.X * -0.5f * TILE_SIZE.X, 0, m_MapSize.Y * -0.5f * TILE_SIZE.Y);
            // On failure the object stays in the scene without a renderer or collider, and the
            // index in the warning tells which entry it was.
            if (!PolygonMesher.TryMake(TerrainMeshData.GetPoints(data.Edges), data.Holes.ConvertAll(TerrainMeshData.GetPoints), data.Edges[0].Normal, out var mesh, out var problem))
            {
                // The others are none the worse for it.
                data.Failed = true;
                EngineLog.Warning($"{made.Name}{i}  {problem}", this);
                continue;
            }
            var liquid = m_Settings.GetLiquidProperty((int)terrain);
            if (liquid is not null)
            {
                // Our water is as light as it is shallow.
                mesh.Colors = [.. Enumerable.Repeat<Color32>(new Color(1 - liquid.DeepWaterAlpha, 0, 0), mesh.Vertices.Length)];
            }
            if (Alive(liquid?.BlendMaterial))
            {
                // Both channels need one entry per vertex. A DeepWaterAlpha of 0.75 puts 0.25 into
                // the first two components of channel 1.
                mesh.SetTexCoords(0, new Vector4[mesh.Vertices.Length]);
                mesh.SetTexCoords(1, [.. Enumerable.Repeat(new Vector4(1 - liquid.DeepWaterAlpha, 1 - liquid.DeepWaterAlpha), mesh.Vertices.Length)]);
            }
            var renderer = made.AddComponent<MeshRenderer>();
            (renderer.Mesh, renderer.CastsShadows) = (mesh, false);
            if (m_Settings.GetTerrainMaterial(m_Location, terrain) is { } material)
            {
                renderer.SharedMaterials.Add(material);
            }
            // Liquids get no collider, so nothing rests on their surface through this mesh.
            if (liquid is null)
            {
                made.AddComponent<MeshCollider>().Mesh = mesh;
            }
        }
    }

    private List<TerrainEdge> Lower(List<TerrainEdge> edges, float depth)
    {
        // The floor gets a neighbour picked by priority around Sand_Wet instead of the real one,
        // depending on whether the water edge was overlapped. MoveBlendPoints later judges the
        // floor by it. The edges are new objects, so moving the floor leaves the water alone.
        int higher = (int)m_Settings.GetHigherPriority(eTerrainType.Sand_Wet), lower = (int)m_Settings.GetLowerPriority(eTerrainType.Sand_Wet);
        return edges.ConvertAll(edge => new TerrainEdge
        {
            A = edge.A + Vector3.Down * depth, B = edge.B + Vector3.Down * depth, Normal = Vector3.Up,
            TerrainType = (int)eTerrainType.Sand_Wet, NeighbourTerrainType = HasBlendIn(edge) ? higher : lower,
        });
    }

    /// <summary>
    /// Land is always soft; a liquid without a living blend material keeps its outline and is not
    /// overlapped.
    /// </summary>
    private bool IsSoft(int terrain) => m_Settings.GetLiquidProperty(terrain) is not { } liquid || Alive(liquid.BlendMaterial);

    /// <summary>
    /// The smaller number lies on top: rank 2 runs over a soft neighbour of rank 5, and equal ranks
    /// do not blend.
    /// </summary>
    private int Rank(int terrain) => m_Settings.TerrainPriority((eTerrainType)terrain);

    // A ratio below 0 turns in the opposite direction.
    private static Vector3 Turn(Vector3 from, Vector3 to, float ratio) => Quaternion.SlerpUnclamped(Quaternion.Identity, Quaternion.FromTo(from, to), ratio) * from;
}
