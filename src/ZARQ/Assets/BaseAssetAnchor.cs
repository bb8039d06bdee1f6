using System;
using Engine.Assets;
using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.Assets;

/// <summary>
/// Stands in a scene for one asset: has it loaded, places a copy of it under itself, tells when the copy is there and
/// when it is about to go, and gives both back.
/// </summary>
public abstract class BaseAssetAnchor : SceneComponent, IValidator, IDisposable
{
    /// <summary>Chooses the asset, where there is a choice.</summary>
    [Authored]
    protected AddressableSelector m_AddressableSelector;

    [Authored]
    protected AssetReference _assetReference;

    /// <summary>The copy that stands under the anchor now.</summary>
    public SceneObject AssetObject { get; protected set; }

    public bool IsInitialized { get; protected set; }

    /// <summary>It never loads again.</summary>
    public bool HasCleanedUp { get; protected set; }

    public SceneObject AssetVisual => AssetObject;

    public AssetReference AssetReference
    {
        get => _assetReference;
        set => _assetReference = value;
    }

    /// <summary>The copy is there, and what the anchor does with it is done.</summary>
    public event Action<BaseAssetAnchor> OnAssetInstantiated { add { } remove { } }

    /// <summary>Right after <see cref="OnAssetInstantiated"/>.</summary>
    public event Action<BaseAssetAnchor> OnAssetInitialized { add { } remove { } }

    /// <summary>The copy is still there and about to go.</summary>
    public event Action<BaseAssetAnchor> OnAssetPreUnload { add { } remove { } }

    public virtual void Validate(bool isVerbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual void Dispose()
    {
    }

    /// <summary>False when it is the same asset.</summary>
    public virtual bool SetAssetReference(AssetReference assetReference) => false;

    /// <summary>Loads the asset and places a copy.</summary>
    public virtual void DoLoad()
    {
    }

    public void DoUnload()
    {
        PreUnload();
        ReleaseAsset();
    }

    protected virtual void Initialize()
    {
    }

    protected virtual void ReleaseAsset()
    {
    }

    protected virtual void PreUnload()
    {
    }

    protected virtual void OnHandleComplete(AssetHandle<SceneObject> handle)
    {
    }

    /// <summary>The copy is there, and nobody has been told yet.</summary>
    protected virtual void ProcessAssetInstantiated()
    {
    }
}
