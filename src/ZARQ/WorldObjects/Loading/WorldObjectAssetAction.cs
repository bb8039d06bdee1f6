using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Characters;
using ZARQ.Touches;

namespace ZARQ.WorldObjects;

/// <summary>Joins the world objects of a loaded model to the object around them, and parts them again.</summary>
public class WorldObjectAssetAction : AssetAction
{
    /// <summary>The first is the one that is joined.</summary>
    [Authored]
    protected bool _hasMultipleWOs;

    [Authored]
    protected bool m_TryInitializeOnTrigger = true;

    [Authored]
    protected WorldObject _objectForStateChangeFromAsset;

    [Authored]
    protected List<OtherWorldObjectStateBehaviour> _stateChangeBehaviours = [];

    [Authored]
    protected List<AssetVisualBoundsBehaviour> _visualBoundsBehaviours = [];

    [Authored]
    protected List<WorldObjectTouchableBehavior> _flashHintBehaviours = [];

    [Authored]
    protected NavigateToBehaviour _pickupNavigateTo;

    [Authored]
    protected BaseTouchHandler _touchReceiver;

    public override void TriggerAction(BaseAssetAnchor anchor)
    {
    }
}
