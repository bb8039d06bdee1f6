using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Assets;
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
        if (GetMainWorldObject(anchor) is not { } main)
        {
            return;
        }
        if (m_TryInitializeOnTrigger)
        {
            main.Initialize();
            if (_hasMultipleWOs)
            {
                anchor.AssetObject.GetComponentsInChildren<WorldObject>(includeInactive: true).ForEach(static worldObject => worldObject.Initialize());
            }
        }
        var visual = main.AssetVisual;
        if (Alive(_touchReceiver))
        {
            foreach (var area in GetTouchAreas(visual))
            {
                area.Initialize(_touchReceiver);
                _touchReceiver.AuxiliaryTouchables.Add(area);
                area.SetIsHandlingTouches(_touchReceiver.IsHandlingTouch);
            }
        }
        if (Alive(visual))
        {
            _flashHintBehaviours.ForEach(behaviour => IfAlive(behaviour)?.OnAssetInitialized(visual));
        }
        _stateChangeBehaviours.ForEach(behaviour => IfAlive(behaviour)?.OtherWorldObject = main);
        _visualBoundsBehaviours.ForEach(behaviour => IfAlive(behaviour)?.AssetVisual = visual);
        if (Alive(_pickupNavigateTo))
        {
            main.GetBehaviours<WorldObjectPickupBehaviour>().ForEach(pickup => pickup.PickupNavigateTo = _pickupNavigateTo);
        }
        if (Alive(_objectForStateChangeFromAsset))
        {
            IfAlive(visual)?.GetAllAssetsOfType<OtherWorldObjectStateBehaviour>().ForEach(behaviour => behaviour.OtherWorldObject = _objectForStateChangeFromAsset);
        }
    }

    public override void CleanAction(BaseAssetAnchor anchor)
    {
        base.CleanAction(anchor);
        if (GetMainWorldObject(anchor) is not { } main)
        {
            return;
        }
        var visual = main.AssetVisual;
        if (Alive(_touchReceiver))
        {
            foreach (var area in GetTouchAreas(visual))
            {
                area.Dispose();
                _touchReceiver.AuxiliaryTouchables.Remove(area);
            }
        }
        if (Alive(visual))
        {
            _flashHintBehaviours.ForEach(behaviour => IfAlive(behaviour)?.OnAssetPreRelease(visual));
        }
        if (Alive(_pickupNavigateTo))
        {
            main.GetBehaviours<WorldObjectPickupBehaviour>().ForEach(static pickup => pickup.PickupNavigateTo = null);
        }
    }

    private static List<AuxiliaryTouchable> GetTouchAreas(AssetVisual visual) => IfAlive(visual)?.GetAllAssetsOfBaseType<AuxiliaryTouchable>() ?? [];

    [AliveOrNull]
    private WorldObject GetMainWorldObject(BaseAssetAnchor anchor)
        => _hasMultipleWOs ? IfAlive(anchor.AssetObject)?.GetComponentInChildren<WorldObject>(includeInactive: true) : IfAlive(anchor.AssetObject)?.GetComponent<WorldObject>();
}
