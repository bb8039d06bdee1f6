/*
 * Handles the size and visibility of an object's visual container and passes on news of the models
 * its anchors load. Initialize records the starting scale and listens to the living anchors;
 * Dispose stops listening. When a model arrives, its configured parts are moved under other
 * parents before listeners hear of it; on unloading, listeners hear first and the parts then
 * return to the model. Only objects whose data carries the spawned key hand their plain anchors to
 * the area service, and a flag remembers this so that Dispose takes them back.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Assets;
using ZARQ.Seasonal;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Controls how an object looks: its size, whether it can be seen, and the models that load with its area.</summary>
public class VisualController : WorldObjectBaseController, ISerializable
{
    /// <summary>A part of a loaded model that moves to another place in the object.</summary>
    [Serializable]
    public class sDynamicReparentData
    {
        public string GameObjectName = "";
        public Transform Parent;
    }

    /// <summary>Marks objects that were made while playing.</summary>
    public const string DYNAMICALLY_SPAWNED = "Spawned";

    [Authored]
    protected bool m_ToggleVisualContainerByCulling;

    [Authored]
    protected Transform m_VisualContainer;

    [Authored]
    protected List<AssetAnchor> m_AssetAnchors = [];

    [Authored]
    protected List<SeasonalAssetAnchor> m_SeasonalAnchors = [];

    [Authored]
    protected List<sDynamicReparentData> m_DynamicReparents = [];

    private Vector3 m_InitialScale;
    private Tween m_ScaleTweener;
    private bool m_LoadAssetAnchors;
    private Action m_OnScaleDone;
    private Action<SceneObject> m_OnAssetInitialized;
    private Action<SceneObject> m_OnAssetPreRelease;

    public event Action OnScaleDone { add => Handlers.AddOnce(ref m_OnScaleDone, value); remove => m_OnScaleDone -= value; }

    /// <summary>A loaded model is in place.</summary>
    public event Action<SceneObject> OnAssetInitialized { add => Handlers.AddOnce(ref m_OnAssetInitialized, value); remove => m_OnAssetInitialized -= value; }

    public event Action<SceneObject> OnAssetPreRelease { add => Handlers.AddOnce(ref m_OnAssetPreRelease, value); remove => m_OnAssetPreRelease -= value; }

    [AliveOrNull]
    public Transform VisualContainer => m_VisualContainer;

    public float TargetScaleRatio { get; private set; } = 1;

    /// <summary>
    /// Evaluated afresh on each loop, so an anchor destroyed since Initialize is skipped in
    /// Dispose.
    /// </summary>
    private IEnumerable<BaseAssetAnchor> Anchors => m_AssetAnchors.Concat<BaseAssetAnchor>(m_SeasonalAnchors).Where(static anchor => Alive(anchor));

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        // Scale multiplies this size and not the current one, so repeated calls don't add up:
        // ratio 0.5 twice still gives half.
        m_InitialScale = IfAlive(m_VisualContainer)?.LocalScale ?? Vector3.One;
        TargetScaleRatio = 1;
        foreach (var anchor in Anchors)
        {
            anchor.OnAssetInitialized += OnAnchorLoaded;
            anchor.OnAssetPreUnload += OnAnchorUnloading;
        }
    }

    public override void Dispose()
    {
        // A tween left running would go on writing to the container after disposal.
        m_ScaleTweener?.Kill();
        m_OnScaleDone = null;
        foreach (var anchor in Anchors)
        {
            anchor.OnAssetInitialized -= OnAnchorLoaded;
            anchor.OnAssetPreUnload -= OnAnchorUnloading;
        }
        if (m_LoadAssetAnchors && m_AssetAnchors.Count > 0)
        {
            Locator.Get<SandboxAreaService>()?.RemoveAssetAnchors(m_AssetAnchors);
        }
        base.Dispose();
    }

    public override void OnObjectVisible()
    {
        base.OnObjectVisible();
        if (m_ToggleVisualContainerByCulling)
        {
            SetVisualContainerActive(true);
        }
    }

    public override void OnObjectHidden()
    {
        base.OnObjectHidden();
        if (m_ToggleVisualContainerByCulling)
        {
            SetVisualContainerActive(false);
        }
    }

    /// <param name="ratio">Of the size it had at first.</param>
    /// <param name="animDuration">Seconds; 0 is at once and tells nobody.</param>
    public void Scale(float ratio, float animDuration, Ease ease = Ease.Default)
    {
        // Stops the earlier tween first, or two would write the same scale.
        m_ScaleTweener?.Kill();
        TargetScaleRatio = ratio;
        var target = m_InitialScale * ratio;
        if (animDuration == 0)
        {
            m_VisualContainer.LocalScale = target;
            return;
        }
        // Only X is compared, and an equal size counts as shrinking: from 1 to a target of 0.5,
        // OutBack becomes InBack; from 0.5 to 1 it stays.
        if (ease == Ease.OutBack && target.X <= m_VisualContainer.LocalScale.X)
        {
            // InBack: an object that shrinks gets a little larger first.
            ease = Ease.InBack;
        }
        // The handlers are read when the tween completes, so one added while it runs is called
        // too.
        m_ScaleTweener = m_VisualContainer.TweenScale(target, animDuration).WithEase(ease).OnCompleted(() => Guard.Raise(m_OnScaleDone));
    }

    public void SetVisualContainerActive(bool active) => IfAlive(m_VisualContainer)?.SceneObject.SetActive(active);

    /// <summary>Null: the looks aren't saved.</summary>
    public virtual Hashtable Serialize() => null;

    public virtual void Deserialize(Hashtable data)
    {
        // Only the presence of the key counts, not its value; data itself must not be null.
        if (data.ContainsKey(DYNAMICALLY_SPAWNED))
        {
            m_LoadAssetAnchors = true;
            if (m_AssetAnchors.Count > 0)
            {
                Locator.Get<SandboxAreaService>()?.AddAssetAnchors(m_AssetAnchors);
            }
        }
    }

    private void OnAnchorLoaded(BaseAssetAnchor anchor)
    {
        // FindReparented and the event both need the model, so nothing happens when the anchor or
        // its model is gone.
        if (!Alive(anchor) || !Alive(anchor.AssetObject))
        {
            return;
        }
        foreach (var (part, parent) in FindReparented(anchor))
        {
            part.SetParent(parent);
            part.SetIdentity();
        }
        // Raised after the move, so that listeners find the parts in their new places.
        Guard.Raise(m_OnAssetInitialized, anchor.AssetObject);
    }

    private void OnAnchorUnloading(BaseAssetAnchor anchor)
    {
        if (!Alive(anchor) || !Alive(anchor.AssetObject))
        {
            return;
        }
        Guard.Raise(m_OnAssetPreRelease, anchor.AssetObject);
        foreach (var (part, _) in FindReparented(anchor))
        {
            // A part that stood elsewhere meanwhile comes back, to go with its model.
            part.SetParent(anchor.AssetObject.Transform, keepWorldPose: false);
        }
    }

    /// <summary>
    /// Looks up each configured name in the model's AssetVisual and pairs the part found with its
    /// parent. Names the model lacks are left out, and without an AssetVisual the list is empty, so
    /// both callers simply loop over nothing.
    /// </summary>
    private List<(Transform Part, Transform Parent)> FindReparented(BaseAssetAnchor anchor)
    {
        var found = new List<(Transform, Transform)>();
        if (m_DynamicReparents.Count > 0 && anchor.AssetObject.GetComponent<AssetVisual>() is { } visual)
        {
            foreach (var reparent in m_DynamicReparents)
            {
                if (visual.GetAsset<Transform>(reparent.GameObjectName) is { } part)
                {
                    found.Add((part, reparent.Parent));
                }
            }
        }
        return found;
    }
}
