using System;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Culling;
using ZARQ.Services.Core;

namespace ZARQ.Assets;

/// <summary>Shows its asset while one can see the place, and hands the copy on to others when one can't.</summary>
public sealed class AssetAnchor : BaseAssetAnchor
{
    private enum VisibilityEvent
    {
        None,
        BecameVisible,
        BecameInvisible,
    }

    /// <summary>The asset stays loaded as long as the anchor is known to the loader.</summary>
    [Authored]
    private bool m_IsPooled;

    [Authored]
    private CullingGroupHandler m_CullingGroup;

    /// <summary>Weak devices do without it.</summary>
    [Authored]
    private bool m_IsHighEndOnly;

    [Authored]
    private AssetAction[] _instantiatedActions = [];

    [Authored]
    private AssetAction[] _releasedActions = [];

    private bool _isLoading;
    private SandboxAssetLoader.HandleReference _handleReference;
    private Func<AssetReference, bool, SandboxAssetLoader.HandleReference> _getHandleReference;
    private Action<AssetHandle<SceneObject>> _onHandleCompleted;
    private VisibilityEvent _lastVisibilityEvent;
    private bool _hasIncreasedAssetReferenceCounter;
    private bool _unloadOnHandleComplete;

    /// <summary>Acts on a change of sight at once, not in its next turn.</summary>
    public static bool ProcessFlagsOnVisibilityChange { get; set; }

    /// <summary>The asset stays loaded, seen or not.</summary>
    public bool StayLoaded { private get; set; }

    [AliveOrNull]
    public CullingGroupHandler CullingGroupHandler => m_CullingGroup;

    /// <summary>Most have nothing to do until somebody sees them.</summary>
    public bool WantsTurn => _lastVisibilityEvent != VisibilityEvent.None || _instantiatedActions.Length > 0 || _releasedActions.Length > 0;

    /// <summary>Called each time the anchor begins to need updates.</summary>
    internal Action<AssetAnchor> TurnWanted { get; set; }

    private bool HasAsset => AssetObject is not null || _isLoading;

    public void Initialize(Func<AssetReference, bool, SandboxAssetLoader.HandleReference> getHandleReference)
    {
        if (HasCleanedUp)
        {
            return;
        }
        Initialize();
        if (!HasValidReference)
        {
            return;
        }
        _getHandleReference = getHandleReference;
        _handleReference = getHandleReference?.Invoke(_assetReference, m_IsPooled);
        _onHandleCompleted = OnHandleComplete;
        SetUpCullingGroup();
    }

    /// <summary>Called in each frame.</summary>
    public void UpdateAsset(float deltaTime)
    {
        if (!SceneObject.ActiveInHierarchy)
        {
            return;
        }
        foreach (var action in _instantiatedActions)
        {
            action.UpdateAction(this, deltaTime);
        }
        foreach (var action in _releasedActions)
        {
            action.UpdateAction(this, deltaTime);
        }
        ProcessFlags();
    }

    public void UpdateCamera(Camera camera) => IfAlive(m_CullingGroup)?.UpdateCamera(camera);

    /// <summary>As if it had come into sight, or left it.</summary>
    public void ManualSetVisible(bool isVisible)
    {
        OnVisibilityChanged(isVisible ? VisibilityEvent.BecameVisible : VisibilityEvent.BecameInvisible);
        UpdateAsset(0);
    }

    public void ManualSetCullingGroupHandler(CullingGroupHandler cullingGroup)
    {
        if (Alive(m_CullingGroup))
        {
            m_CullingGroup.OnBecomeVisible -= OnBecameVisible;
            m_CullingGroup.OnBecomeInvisible -= OnBecameInvisible;
        }
        m_CullingGroup = cullingGroup;
        SetUpCullingGroup();
    }

    public override bool SetAssetReference(AssetReference assetReference)
    {
        if (!base.SetAssetReference(assetReference))
        {
            return false;
        }
        LeaveHandleReference();
        _handleReference = _getHandleReference?.Invoke(_assetReference, m_IsPooled);
        return true;
    }

    public override void DoLoad()
    {
        if (Alive(m_AddressableSelector) && m_AddressableSelector.IsDynamicAddress)
        {
            SetAssetReference(m_AddressableSelector.GetAssetReference());
        }
        if (BenchmarkService.IsLowTierDevice && m_IsHighEndOnly || !HasValidReference || AssetObject is not null || _handleReference is null)
        {
            return;
        }
        var hadIncreased = _hasIncreasedAssetReferenceCounter;
        (_isLoading, _hasIncreasedAssetReferenceCounter) = (true, true);
        if (_handleReference.GetAsset(_onHandleCompleted, !hadIncreased) is { } pooled)
        {
            pooled.Transform.SetParent(Transform, keepWorldPose: false);
            pooled.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            pooled.Transform.LocalScale = Vector3.One;
            pooled.SetActive(true);
            _isLoading = false;
            Place(pooled);
        }
    }

    public override void Dispose()
    {
        var wasCleanedUp = HasCleanedUp;
        base.Dispose();
        if (wasCleanedUp || !IsInitialized)
        {
            return;
        }
        StayLoaded = false;
        IfAlive(m_CullingGroup)?.Dispose();
        LeaveHandleReference();
        (_onHandleCompleted, _getHandleReference) = (null, null);
    }

    protected override void OnHandleComplete(AssetHandle<SceneObject> handle)
    {
        handle.Completed -= _onHandleCompleted;
        _isLoading = false;
        base.OnHandleComplete(handle);
        if (_unloadOnHandleComplete)
        {
            _unloadOnHandleComplete = false;
            DoUnload();
        }
    }

    protected override void ProcessAssetInstantiated() => Trigger(_instantiatedActions);

    protected override void PreUnload()
    {
        base.PreUnload();
        Trigger(_releasedActions);
    }

    protected override void ReleaseAsset()
    {
        if (!HasValidReference)
        {
            return;
        }
        Clean(_instantiatedActions);
        Clean(_releasedActions);
        if (_handleReference is not null)
        {
            _handleReference.ReturnAsset(AssetObject, _hasIncreasedAssetReferenceCounter, _onHandleCompleted);
            _hasIncreasedAssetReferenceCounter = false;
        }
        (AssetObject, _isLoading) = (null, false);
    }

    private void SetUpCullingGroup()
    {
        if (!Alive(m_CullingGroup))
        {
            return;
        }
        m_CullingGroup.OnBecomeVisible += OnBecameVisible;
        m_CullingGroup.OnBecomeInvisible += OnBecameInvisible;
        if (!m_CullingGroup.IsInitialized)
        {
            m_CullingGroup.Initialize();
        }
        else if (!m_CullingGroup.IsInvisible)
        {
            OnBecameVisible(m_CullingGroup);
        }
    }

    private void OnBecameVisible(CullingGroupHandler group) => OnVisibilityChanged(VisibilityEvent.BecameVisible);

    private void OnBecameInvisible(CullingGroupHandler group) => OnVisibilityChanged(VisibilityEvent.BecameInvisible);

    private void OnVisibilityChanged(VisibilityEvent happened)
    {
        var wantedTurn = WantsTurn;
        _lastVisibilityEvent = happened;
        if (!wantedTurn)
        {
            TurnWanted?.Invoke(this);
        }
        if (ProcessFlagsOnVisibilityChange)
        {
            ProcessFlags();
        }
    }

    private void ProcessFlags()
    {
        var happened = _lastVisibilityEvent;
        _lastVisibilityEvent = VisibilityEvent.None;
        if (happened == VisibilityEvent.BecameInvisible && !StayLoaded && HasAsset)
        {
            if (_isLoading)
            {
                _unloadOnHandleComplete = true;
            }
            else
            {
                DoUnload();
            }
        }
        else if (happened == VisibilityEvent.BecameVisible)
        {
            _unloadOnHandleComplete = false;
            if (!HasAsset)
            {
                DoLoad();
            }
        }
    }

    private void LeaveHandleReference()
    {
        _handleReference?.DecreaseAnchorCount(m_IsPooled, _hasIncreasedAssetReferenceCounter, _onHandleCompleted);
        (_handleReference, _hasIncreasedAssetReferenceCounter) = (null, false);
    }

    private void Trigger(AssetAction[] actions)
    {
        foreach (var action in actions)
        {
            action.TriggerAction(this);
        }
    }

    private void Clean(AssetAction[] actions)
    {
        foreach (var action in actions)
        {
            action.CleanAction(this);
        }
    }
}
