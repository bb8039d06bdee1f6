/*
 * Runs one chosen action on a set of anchors: loading, placing, removing, unloading or moving
 * their assets. TriggerBehavior picks the action and goes no further without a living
 * LocalAssetController; the methods for placing, removing and moving can also be called directly.
 * Placing is counted: each anchor reports to OnAssetInstantiated, and the last report triggers
 * m_OnInstantiatedBehaviour. Loading ends in OnAllAssetsLoaded, and removal may trigger
 * _onDestroyBehaviour.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Debugging;
using Roded.Extensions;
using ZARQ.Assets;
using ZARQ.Services.Core;

namespace ZARQ.WorldObjects;

/// <summary>
/// Loads assets for the object, places them at its anchors, and removes them again. The object needs a <see cref="LocalAssetController"/>.
/// An asset must have been loaded before it is placed.
/// </summary>
public class LocalAssetBehaviour : WorldObjectBehavior
{
    public enum TriggerAction
    {
        None = -1,
        PreLoad = 0,
        Instantiate = 1,
        Destroy = 2,
        UnloadAll = 3,

        /// <summary>Moves the loaded assets to another place.</summary>
        Reposition = 4,
    }

    [Authored]
    protected LocalAssetAnchor[] m_Anchors = [];

    [Authored]
    protected TriggerAction m_TriggerAction;

    [Authored]
    protected WorldObjectBehavior m_OnLoadedBehaviour;

    [Authored]
    protected WorldObjectBehavior m_OnInstantiatedBehaviour;

    [Authored]
    protected bool _loadOnHighEndOnly;

    [Authored]
    protected WorldObjectBehavior _onDestroyBehaviour;

    /// <summary>Triggers only if the asset was visible when it was destroyed.</summary>
    [Authored]
    protected bool _triggerOnlyOnDestroyIfAssetVisible = true;

    /// <summary>Doesn't trigger if the asset was in one of these states.</summary>
    [Authored]
    protected List<string> _noOnDestroyIfInAssetStateId = [];

    [Authored]
    protected Transform _repositionAnchor;

    private int _loadedCount;

    public LocalAssetAnchor[] Anchors
    {
        set => m_Anchors = value;
    }

    [AliveOrNull]
    private LocalAssetController Controller => CurrentWorldObject?.GetController<LocalAssetController>();

    public override void Dispose()
    {
        // Anchors that haven't reported yet would otherwise still call this behaviour after it is
        // disposed.
        foreach (var anchor in m_Anchors)
        {
            IfAlive(anchor)?.OnAssetInstantiated -= OnAssetInstantiated;
        }
        base.Dispose();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (_loadOnHighEndOnly && BenchmarkService.IsLowTierDevice)
        {
            return;
        }
        if (FindController() is not { } controller)
        {
            return;
        }
        // None matches no case, so nothing happens beyond the base call.
        switch (m_TriggerAction)
        {
            case TriggerAction.PreLoad:
                controller.Loader.LoadAssetAnchors(m_Anchors, OnAllAssetsLoaded);
                break;
            case TriggerAction.Instantiate:
                InstantiateAllAnchors();
                break;
            case TriggerAction.Destroy:
                DestroyAllAnchors();
                break;
            case TriggerAction.UnloadAll:
                controller.Loader.UnloadAllAssets();
                break;
            case TriggerAction.Reposition:
                RepositionAnchors();
                break;
        }
    }

    public void InstantiateAllAnchors()
    {
        _loadedCount = 0;
        // Without anchors no report would come, so one is made by hand: null isn't counted, 0
        // equals 0, and m_OnInstantiatedBehaviour is triggered.
        if (m_Anchors.Length == 0)
        {
            OnAssetInstantiated(null);
        }
        foreach (var anchor in m_Anchors)
        {
            // Subscribed before DoLoad, so that a report made during that call is counted too.
            anchor.OnAssetInstantiated += OnAssetInstantiated;
            anchor.DoLoad();
        }
    }

    public void DestroyAllAnchors()
    {
        var (wasVisible, wasInListedState) = (false, false);
        foreach (var anchor in m_Anchors)
        {
            // Both facts have to be read before DoUnload takes the asset away. They are gathered
            // over all anchors: one visible asset, or one in a listed state, is enough.
            wasVisible |= anchor.AssetObject is { ActiveSelf: true };
            wasInListedState |= anchor.AssetObject?.GetComponent<WorldObject>()?.Context?.CurrentWorldObjectState is { } state && _noOnDestroyIfInAssetStateId.Contains(state.StateId);
            anchor.DoUnload();
        }
        // An asset in a listed state holds the trigger back even when others were visible. With no
        // anchors both facts stay false, and the trigger comes only if
        // _triggerOnlyOnDestroyIfAssetVisible is off.
        if (!wasInListedState && (wasVisible || !_triggerOnlyOnDestroyIfAssetVisible))
        {
            IfAlive(_onDestroyBehaviour)?.TriggerBehavior();
        }
    }

    public void RepositionAnchors()
    {
        foreach (var placed in m_Anchors.Select(static anchor => anchor.AssetObject).Where(static placed => placed is { ActiveSelf: true }))
        {
            var parent = placed.Transform.Parent;
            // The asset hangs on _repositionAnchor only long enough to take over its place, then
            // returns to its former parent and doesn't follow that anchor.
            placed.Transform.SetParent(_repositionAnchor);
            placed.Transform.SetIdentity();
            placed.Transform.SetParent(parent);
        }
    }

    public void OnAssetInstantiated(BaseAssetAnchor anchor)
    {
        if (Alive(anchor))
        {
            // An anchor counts once per placing; with three anchors the third report makes
            // _loadedCount 3 and triggers the behaviour.
            anchor.OnAssetInstantiated -= OnAssetInstantiated;
            _loadedCount++;
        }
        if (_loadedCount == m_Anchors.Length)
        {
            IfAlive(m_OnInstantiatedBehaviour)?.TriggerBehavior();
        }
    }

    /// <summary>Null, with a complaint, when the object has none.</summary>
    [AliveOrNull]
    protected LocalAssetController FindController()
    {
        if (Controller is { } controller)
        {
            return controller;
        }
        Devorni.LogError("Cannot Trigger LocalAssetBehaviour - no LocalAssetController found", SceneObject);
        return null;
    }

    protected virtual void OnAllAssetsLoaded()
    {
        // Leaves the loader's event before triggering, so that a later round of the same loader
        // isn't answered through this subscription.
        Controller?.Loader.OnAllAssetsLoaded -= OnAllAssetsLoaded;
        IfAlive(m_OnLoadedBehaviour)?.TriggerBehavior();
    }
}
