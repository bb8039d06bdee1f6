using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.Assets;

/// <summary>The top of a visual: finds its parts by name and kind without walking through it, and knows its bounds.</summary>
public sealed class AssetVisual : SceneComponent, IValidator
{
    /// <summary>One part: a component, by its object's name and its own kind.</summary>
    public readonly struct sAssetHash(string objectName, SceneComponent asset)
    {
        public readonly int ObjectHash = HashOf(objectName);
        public readonly int ComponentHash = HashOf(asset.GetType().FullName);

        /// <summary>May be gone by now.</summary>
        public readonly SceneComponent Asset = asset;

        /// <summary>Null for a part that is no <see cref="MeshRenderer"/>.</summary>
        public readonly MeshRendererData MeshRendererData = asset is MeshRenderer renderer ? new MeshRendererData(renderer) : null;
    }

    /// <summary>The corners, in the visual's own space. Left out, they are measured.</summary>
    [Authored]
    private Vector3 m_LocalMin;

    [Authored]
    private Vector3 m_LocalMax;

    private List<sAssetHash> m_AssetMap;

    /// <summary>All parts, sorted by their type.</summary>
    public List<sAssetHash> AssetMap => m_AssetMap ??= MakeMap();

    public Vector3 LocalMin
    {
        get
        {
            Measure();
            return m_LocalMin;
        }
    }

    public Vector3 LocalMax
    {
        get
        {
            Measure();
            return m_LocalMax;
        }
    }

    /// <summary>The same corner in world space.</summary>
    public Vector3 Min => Transform.ToWorld(LocalMin);

    public Vector3 Max => Transform.ToWorld(LocalMax);

    /// <summary>Names a part or kind by a number, the same in every run.</summary>
    public static int HashOf(string text)
    {
        var hash = 2166136261;
        foreach (var letter in text)
        {
            hash = unchecked((hash ^ letter) * 16777619);
        }
        return unchecked((int)hash);
    }

    [AliveOrNull]
    public SceneComponent GetAsset(int objectHash, int componentHash)
        => IfAlive(AssetMap.Find(part => part.ObjectHash == objectHash && part.ComponentHash == componentHash).Asset);

    [AliveOrNull]
    public T GetAsset<T>(string objectName) where T : SceneComponent => GetAsset(HashOf(objectName), Kind<T>.Hash) as T;

    /// <summary>The first part of a type; null if that part was destroyed, even if there are more.</summary>
    [AliveOrNull]
    public T GetFirstAsset<T>() where T : SceneComponent => IfAlive(AssetMap.Find(static part => part.ComponentHash == Kind<T>.Hash).Asset) as T;

    /// <summary>All parts of exactly this type.</summary>
    public List<T> GetAllAssetsOfType<T>() where T : SceneComponent
        => [.. AssetMap.Where(static part => part.ComponentHash == Kind<T>.Hash && Alive(part.Asset)).Select(static part => part.Asset as T)];

    public List<T> GetAllAssetsOfBaseType<T>() where T : class => [.. AssetMap.Where(static part => Alive(part.Asset)).Select(static part => part.Asset).OfType<T>()];

    [AliveOrNull]
    public T GetFirstAssetOfBaseType<T>() where T : class
    {
        foreach (var part in AssetMap)
        {
            if (part.Asset is T found && Alive(part.Asset))
            {
                return found;
            }
        }
        return null;
    }

    /// <summary>Whether there were any, gone or not.</summary>
    public bool HasAssetsOfType<T>() where T : SceneComponent => AssetMap.Exists(static part => part.ComponentHash == Kind<T>.Hash);

    public List<SceneComponent> GetAllAssetsOnObject(string objectName)
    {
        var hash = HashOf(objectName);
        return [.. AssetMap.Where(part => part.ObjectHash == hash && Alive(part.Asset)).Select(static part => part.Asset)];
    }

    public List<MeshRendererData> GetAllMeshRendererDatas() => [.. AssetMap.Select(static part => part.MeshRendererData).Where(static data => data is not null)];

    public static int CompareAssetHashes(sAssetHash a, sAssetHash b)
        => !Alive(a.Asset) ? -1
            : !Alive(b.Asset) ? 1
            : a.ComponentHash == b.ComponentHash ? string.CompareOrdinal(a.Asset.SceneObject.Name, b.Asset.SceneObject.Name)
            : string.CompareOrdinal(a.Asset.GetType().Name, b.Asset.GetType().Name);

    // Children keep their order where nothing else decides.
    private List<sAssetHash> MakeMap()
        => [.. GetComponentsInChildren<SceneComponent>(includeInactive: true).Where(part => part != this)
            .Select(static part => new sAssetHash(part.SceneObject.Name, part)).Order(Comparer<sAssetHash>.Create(CompareAssetHashes))];

    private void Measure()
    {
        if (m_LocalMin != m_LocalMax)
        {
            return;
        }
        var inverse = Transform.World.Inverse;
        var all = AssetMap.Where(static part => part.MeshRendererData is { IncludeInBounds: true } data && Alive(data.MeshRenderer))
            .Select(part => part.MeshRendererData.MeshRenderer.Bounds.Transformed(inverse)).ToList();
        if (all.Count > 0)
        {
            (m_LocalMin, m_LocalMax) = (all.Select(static bounds => bounds.Min).Aggregate(Vector3.Min), all.Select(static bounds => bounds.Max).Aggregate(Vector3.Max));
        }
    }

    private static class Kind<T>
    {
        public static readonly int Hash = HashOf(typeof(T).FullName);
    }
}

/// <summary>A renderer of a visual, and the material it came with.</summary>
public sealed class MeshRendererData(MeshRenderer renderer)
{
    public MeshRenderer MeshRenderer { get; } = renderer;

    public Material OriginalMaterial { get; } = renderer.SharedMaterials.Count > 0 ? renderer.SharedMaterials[0] : null;

    public bool IncludeInBounds { get; set; } = true;
}
