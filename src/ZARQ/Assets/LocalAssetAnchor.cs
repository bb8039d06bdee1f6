using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.Assets;

/// <summary>Places its asset when its owner says so; the owner's <see cref="LocalAssetLoader"/> has loaded it before.</summary>
public class LocalAssetAnchor : BaseAssetAnchor
{
    /// <summary>The selector chooses the asset.</summary>
    [Authored]
    protected bool m_RequiresInitialization;

    [Authored]
    protected AssetAction[] m_OnInstantiatedActions = [];

    [Authored]
    protected AssetAction[] m_OnReleaseActions = [];

    /// <summary>Each load brings one more copy; the earlier ones stay.</summary>
    [Authored]
    protected bool _ReplaceAssetOnInstantiate;

    /// <summary>One of these, by chance, takes the copy.</summary>
    [Authored]
    protected List<Transform> _randomSpawningAnchors = [];

    [Authored]
    protected bool _spawnWithRandomUpRotation;

    [Authored]
    protected Vector3 _upVector = Vector3.Up;

    /// <summary>In degrees.</summary>
    [Authored]
    protected MinMaxFloat _angleRange = new(-180, 180);

    /// <summary>The first one of the copy.</summary>
    [AliveOrNull]
    public ParticleEmitter ParticleSystem => null;

    public virtual void Initialize(ref AssetReference assetReference) => _assetReference = assetReference;

    public void DoBaseInitialize()
    {
    }

    /// <summary>Its turn in each frame.</summary>
    public void UpdateAnchor(float deltaTime)
    {
    }
}
