using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.Assets;

/// <summary>The top of a visual: finds its parts by name and kind without walking through it, and knows its bounds.</summary>
public sealed class AssetVisual : SceneComponent, IValidator
{
    /// <summary>One part: a component, by its object's name and its own kind.</summary>
    public struct sAssetHash
    {
        public int ObjectHash;
        public int ComponentHash;
        public SceneComponent Asset;
        public MeshRendererData MeshRendererData;
    }

    /// <summary>The corners, in the visual's own space.</summary>
    [Authored]
    private Vector3 m_LocalMin;

    [Authored]
    private Vector3 m_LocalMax;

    public List<sAssetHash> AssetMap { get; } = [];

    public Vector3 LocalMin => m_LocalMin;

    public Vector3 LocalMax => m_LocalMax;

    /// <summary>The same corner in the world.</summary>
    public Vector3 Min => Transform.ToWorld(m_LocalMin);

    public Vector3 Max => Transform.ToWorld(m_LocalMax);

    [AliveOrNull]
    public SceneComponent GetAsset(int objectHash, int componentHash) => null;

    [AliveOrNull]
    public T GetAsset<T>(string objectName) where T : SceneComponent => null;

    [AliveOrNull]
    public T GetFirstAsset<T>() where T : SceneComponent => null;

    public List<T> GetAllAssetsOfType<T>() where T : SceneComponent => [];

    public List<T> GetAllAssetsOfBaseType<T>() where T : class => [];

    [AliveOrNull]
    public T GetFirstAssetOfBaseType<T>() where T : class => null;

    public bool HasAssetsOfType<T>() where T : SceneComponent => false;

    public List<SceneComponent> GetAllAssetsOnObject(string objectName) => [];

    public List<MeshRendererData> GetAllMeshRendererDatas() => [];

    public void Validate(bool isVerbose)
    {
    }

    public object GetValue(string key) => null;
}

/// <summary>A renderer of a visual, and the material it came with.</summary>
public sealed class MeshRendererData(MeshRenderer renderer)
{
    public MeshRenderer MeshRenderer { get; } = renderer;

    public Material OriginalMaterial { get; } = renderer.SharedMaterials.Count > 0 ? renderer.SharedMaterials[0] : null;

    public bool IncludeInBounds { get; set; } = true;
}
