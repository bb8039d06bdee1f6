using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Gameplay.Tracks.Track;
using Roded.Gameplay.Tracks.TrackProps;

namespace Roded.Gameplay.Tracks.TrackRendering;

/// <summary>The visible parts of a path: shapes that run along it, and things that stand beside it at even distances.</summary>
public class DynamicTrackMesh : BasePathRenderer
{
    public const float PropPlacementRatioStep = 0.01f;

    // The number of things that are joined to one mesh.
    private const int MostPropsInMesh = 20;

    private const float SamePlace = 1e-10f;

    public List<TrackPropsData> TrackProps = [];

    public bool CombineProps = true;

    public TrackDefinition CurrentDefinition = TrackRendering.TrackDefinition.Mid;

    [Authored]
    private List<TrackMeshData> _meshExtrusionRenderers = [];

    public List<TrackMeshData> MeshExtrusionRenderers { get => _meshExtrusionRenderers; protected set => _meshExtrusionRenderers = value; }

    /// <summary>The things that were placed last; empty after they have been joined to meshes.</summary>
    public List<TrackProp> Props { get; } = [];

    public List<SceneObject> PropContainers { get; } = [];

    public bool IsInitialized { get; private set; }

    /// <summary>Rounds to two decimal places.</summary>
    public static float Round(float val) => MathF.Round(val * 100) / 100;

    public override void SetPath(TrackPath path)
    {
        base.SetPath(path);
        foreach (var layer in Layers())
        {
            layer.SetPath(path);
        }
    }

    public override void UpdateMesh()
    {
        if (!IsInitialized)
        {
            Reset();
            return;
        }
        foreach (var layer in Layers())
        {
            UpdateTrackData(layer, CurrentDefinition);
        }
        ConnectToOtherPathsMeshes();
    }

    public void Reset()
    {
        IsInitialized = true;
        UpdateMesh();
    }

    /// <summary>Places everything that stands along the path.</summary>
    /// <param name="ratioDict">For each kind, how far into this path the next one stands, in metres; afterwards, how far into the next path.</param>
    public virtual Dictionary<string, float> BakeProps(Dictionary<string, float> ratioDict)
    {
        ClearProps();
        foreach (var data in TrackProps)
        {
            if (Alive(data) && data.PropsPrefab is { } prefab)
            {
                ratioDict[prefab.SceneObject.Name] = PlaceProps(data, ratioDict.GetValueOrDefault(prefab.SceneObject.Name));
            }
        }
        return ratioDict;
    }

    public virtual void ClearProps()
    {
        foreach (var prop in Props)
        {
            DestroyNow(IfAlive(prop)?.SceneObject);
        }
        foreach (var container in PropContainers)
        {
            DestroyNow(IfAlive(container));
        }
        Props.Clear();
        PropContainers.Clear();
    }

    protected virtual void UpdateTrackData(TrackMeshData data, TrackDefinition definition)
    {
        data.UpdateMeshExtrusionRenderer(Path, definition);
        data.RegenerateMesh(definition);
    }

    /// <returns>How far into the next path the next one stands.</returns>
    protected float PlaceProps(TrackPropsData data, float startDistance)
    {
        if (Path is not { Length: > 0 } path)
        {
            return 0;
        }
        path.PreCalculatePoints();
        var container = new SceneObject($"{data.PropsPrefab.SceneObject.Name} container", Transform);
        var placed = new List<TrackProp>();
        var at = startDistance;
        while (at < path.Length && at / path.Length < data.EndRatio)
        {
            var prop = Instantiate(data.PropsPrefab, container.Transform);
            prop.SceneObject.SetActive(true);
            prop.Initialize();
            var step = prop.Length + data.SpacingOnTrack;
            if (at / path.Length >= data.StartRatio)
            {
                Place(prop, data, path, at / path.Length);
                placed.Add(prop);
            }
            else
            {
                DestroyNow(prop.SceneObject);
            }
            if (step <= 0)
            {
                break;
            }
            at += step;
        }
        if (CombineProps)
        {
            Combine(placed, data.PropsPrefab.SceneObject.Name);
            DestroyNow(container);
        }
        else
        {
            Props.AddRange(placed);
            PropContainers.Add(container);
        }
        return at >= path.Length ? at - path.Length : 0;
    }

    private static void Place(TrackProp prop, TrackPropsData data, TrackPath path, float ratio)
    {
        var here = path.GetPointOnPath(ratio);
        var next = path.GetPointOnPath(ratio + PropPlacementRatioStep);
        if (Vector3.DistanceSquared(here, next) < SamePlace)
        {
            next = here * 2 - path.GetPointOnPath(ratio - PropPlacementRatioStep);
        }
        prop.Transform.SetPose(here, Quaternion.Look(next - here, path.GetWorldUp(ratio)));
        var offset = data.TrackOffset;
        if (prop.OverrideTrackOffset)
        {
            offset = prop.TrackOffsetOverride;
        }
        prop.Transform.Position += prop.Transform.Rotation * offset;
    }

    private void Combine(List<TrackProp> props, string name)
    {
        if (props.Count == 0)
        {
            return;
        }
        var container = new SceneObject($"{name}_COMBINED_container", Transform);
        PropContainers.Add(container);
        foreach (var batch in props.Chunk(MostPropsInMesh))
        {
            var made = GenerateCombinedMeshes(batch, batch[0].GetComponentInChildren<MeshRenderer>()?.SharedMaterials);
            made.Transform.SetParent(container.Transform, keepWorldPose: true);
            PropContainers.Add(made);
        }
    }

    private static SceneObject GenerateCombinedMeshes(IEnumerable<TrackProp> props, IReadOnlyList<Material> materials)
    {
        var joiner = new MeshJoiner();
        foreach (var prop in props)
        {
            if (prop.GetComponentInChildren<MeshRenderer>() is { Mesh: { } mesh } renderer)
            {
                for (var part = 0; part < mesh.Triangles.Length; part++)
                {
                    joiner.Add(mesh, part, renderer.Transform.World);
                }
            }
        }
        var made = new SceneObject("CombinedTrackPiece_GENERATED");
        var combined = made.AddComponent<MeshRenderer>();
        combined.Mesh = joiner.ToMesh(made.Name);
        combined.SharedMaterials = [.. materials ?? []];
        return made;
    }

    private IEnumerable<TrackMeshData> Layers() => _meshExtrusionRenderers.Where(Alive);

    // Joins the rings at the ends of two paths that meet, so that no seam shows.
    private void ConnectToOtherPathsMeshes()
    {
        if (Path is not { } path)
        {
            return;
        }
        foreach (var id in path.ConnectingPaths)
        {
            if (TrackController.Instance.GetTrackPath(id) is DynamicMeshTrackPath other && Alive(other) && GetConnectingAnchors(other) is [var own, var theirs])
            {
                TryConnectMeshRenderers(other, own == path.StartAnchor, theirs == other.StartAnchor);
            }
        }
    }

    private List<TrackAnchor> GetConnectingAnchors(TrackPath otherPath)
    {
        var anchors = new List<TrackAnchor>();
        foreach (var own in Path.Anchors)
        {
            foreach (var theirs in otherPath.Anchors)
            {
                if (Vector3.DistanceSquared(own.Transform.Position, theirs.Transform.Position) < SamePlace)
                {
                    anchors.AddRange([own, theirs]);
                }
            }
        }
        return anchors;
    }

    private void TryConnectMeshRenderers(DynamicMeshTrackPath trackPath, bool isCurrentPathStartAnchor, bool isOtherStartAnchor)
    {
        if (trackPath.PathRenderer is not DynamicTrackMesh otherMesh)
        {
            return;
        }
        foreach (var layer in Layers())
        {
            if (layer.MeshExtrusionRenderer is not { } renderer)
            {
                continue;
            }
            var cap = renderer.GetBorderVertices(true, isCurrentPathStartAnchor);
            var middle = renderer.GetVertexAverage(cap.Values);
            var nearest = otherMesh.Layers().Select(static other => other.MeshExtrusionRenderer)
                .Where(other => Alive(other) && other.SilhouetteShape == renderer.SilhouetteShape)
                .Select(other => (Renderer: other, Cap: other.GetBorderVertices(true, isOtherStartAnchor)))
                .MinBy(other => Vector3.DistanceSquared(other.Renderer.GetVertexAverage(other.Cap.Values), middle));
            ConnectMeshRenderers(renderer, nearest.Renderer, cap, nearest.Cap);
        }
    }

    private static void ConnectMeshRenderers(MeshExtrusionRenderer current, MeshExtrusionRenderer other, Dictionary<int, Vector3> currentCap, Dictionary<int, Vector3> otherCap)
    {
        if (!Alive(current) || !Alive(other) || currentCap.Count != otherCap.Count)
        {
            return;
        }
        foreach (var (index, place) in currentCap)
        {
            // The shape may lie mirrored there, so that only the place tells which corner is meant.
            var (otherIndex, otherPlace) = otherCap.MinBy(one => Vector3.DistanceSquared(one.Value, place));
            var middle = (place + otherPlace) * 0.5f;
            current.Mesh.Vertices[index] = current.GetMeshLocalPoint(middle);
            other.Mesh.Vertices[otherIndex] = other.GetMeshLocalPoint(middle);
        }
        current.Mesh.MarkChanged();
        other.Mesh.MarkChanged();
    }
}
