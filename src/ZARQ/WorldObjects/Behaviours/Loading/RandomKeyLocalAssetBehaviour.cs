using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using Roded.Collections;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Places one of several assets, each time another.</summary>
public class RandomKeyLocalAssetBehaviour : LocalAssetBehaviour
{
    public enum Operation
    {
        None = 0,
        PreLoadAndSpawn = 1,
        DestroyAndUnload = 2,
    }

    [Authored]
    private List<AssetReference> _randomAssetReferences = [];

    /// <summary>Each key is used once before any is used again.</summary>
    [Authored]
    private bool _randomBagMode;

    [Authored]
    private Operation _randomKeyTriggerAction = Operation.PreLoadAndSpawn;

    private ShuffleBag<AssetReference> _baggedReferences;

    public override void Dispose()
    {
        _baggedReferences?.Dispose();
        _baggedReferences = null;
        base.Dispose();
    }

    public override void TriggerBehavior()
    {
        m_IsBehaviourActive = false;
        if (FindController() is not { } controller)
        {
            return;
        }
        switch (_randomKeyTriggerAction)
        {
            case Operation.PreLoadAndSpawn:
                SetAnchorsKeys();
                controller.Loader.LoadAssetAnchors(m_Anchors, OnAllAssetsLoaded);
                break;
            case Operation.DestroyAndUnload:
                DestroyAllAnchors();
                controller.Loader.UnloadAllAssets();
                break;
        }
    }

    public void SetAnchorsKeys()
    {
        if (_randomBagMode && _randomAssetReferences.Count > 0 && _baggedReferences is not { Count: > 0 })
        {
            _baggedReferences = new ShuffleBag<AssetReference>(_randomAssetReferences);
        }
        var chosen = _randomBagMode ? _baggedReferences?.GetNext() : _randomAssetReferences.GetRandomValue(null);
        foreach (var anchor in m_Anchors)
        {
            IfAlive(anchor)?.SetAssetReference(chosen);
        }
    }

    protected override void OnAllAssetsLoaded()
    {
        base.OnAllAssetsLoaded();
        InstantiateAllAnchors();
    }
}
