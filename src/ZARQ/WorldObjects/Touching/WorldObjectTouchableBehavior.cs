using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>Answers fingers on its object: flashes, sends the pup, triggers another behaviour or ends the state.</summary>
public class WorldObjectTouchableBehavior : WorldObjectBehavior, IValidator
{
    [Authored]
    protected List<Renderer> m_FlashHintRenderers = [];

    [Authored]
    protected bool m_FlashOnTap;

    [Authored]
    protected bool m_InterruptInProgressFlashing = true;

    [Authored]
    protected bool m_FlashOnTrigger;

    /// <summary>What the object's loaded looks consist of flashes too.</summary>
    [Authored]
    protected bool m_HasDynamicRenderers;

    [Authored]
    protected bool m_ForceEndOfStateOnTap;

    /// <summary>A tap lets the pup react to the object.</summary>
    [Authored]
    protected bool m_ProcessBehaviourOnTap;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnTouchBegan;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnTap;

    protected List<VOData> _voData = [];

    public IReadOnlyList<Renderer> FlashHintRenderers => m_FlashHintRenderers;

    public virtual void Validate(bool verbose) => _voData = GetVODataList();

    public virtual object GetValue(string key) => null;

    public virtual void OnTouchBegan()
    {
    }

    public virtual void OnTouchMoved()
    {
    }

    public virtual void OnTouchEnded()
    {
    }

    public virtual void OnTouchTapped()
    {
    }

    /// <summary>The ground was tapped for this object.</summary>
    public virtual void OnNavigationTouched()
    {
    }

    /// <summary>The lines it may speak.</summary>
    public virtual List<VOData> GetVODataList() => [];

    public void ShowFlashHint()
    {
    }

    public void OnAssetInitialized(AssetVisual assetVisual)
    {
    }

    public void OnAssetPreRelease(AssetVisual assetVisual)
    {
    }
}
