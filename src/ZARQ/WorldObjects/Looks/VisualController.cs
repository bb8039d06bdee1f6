using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Seasonal;

namespace ZARQ.WorldObjects;

/// <summary>Looks after what an object looks like: its size, whether it shows, and the models that load with the place.</summary>
public class VisualController : WorldObjectBaseController, ISerializable
{
    /// <summary>A part of a loaded model that moves to another place in the object.</summary>
    [Serializable]
    public class sDynamicReparentData
    {
        public string GameObjectName = "";
        public Transform Parent;
    }

    /// <summary>Marks what was not placed but made while playing.</summary>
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

    public event Action OnScaleDone
    {
        add { }
        remove { }
    }

    /// <summary>A loaded model is in place.</summary>
    public event Action<SceneObject> OnAssetInitialized
    {
        add { }
        remove { }
    }

    public event Action<SceneObject> OnAssetPreRelease
    {
        add { }
        remove { }
    }

    public Transform VisualContainer => m_VisualContainer;

    public float TargetScaleRatio => 1;

    /// <param name="ratio">Of the size it had at first.</param>
    /// <param name="animDuration">Seconds; 0 is at once and tells nobody.</param>
    public void Scale(float ratio, float animDuration, Ease ease = Ease.OutQuad)
    {
    }

    public void SetVisualContainerActive(bool active)
    {
    }

    public virtual Hashtable Serialize() => null;

    public virtual void Deserialize(Hashtable data)
    {
    }
}
