using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Zones;
using static ZARQ.Utilities.SandboxActivityGameEvent;

namespace ZARQ.WorldObjects;

/// <summary>Takes a thing that a pup brings, if it is of the right kind, and puts it into its place.</summary>
[EndsActivity]
public class ReceiveItemBehaviour : DeliveryTargetBehaviour<LostItemController>
{
    /// <summary>Behaviours that are triggered when a thing was taken.</summary>
    [Serializable]
    public sealed class ReceiveItemTriggerBehaviours
    {
        public WorldObjectBehavior OnItemFound;
        public WorldObjectBehavior OnWrongItem;

        /// <summary>The thing is in its place.</summary>
        public WorldObjectBehavior OnItemReached;
    }

    /// <summary>The places for the things.</summary>
    [Authored]
    protected Transform[] m_ItemDestinations = [];

    [Authored]
    protected ReceiveItemTriggerBehaviours ReceiveItemTriggers = new();

    /// <summary>The number of possible treats, for telemetry; below 0 none is told.</summary>
    [Authored]
    private int _optionalNbTreatsPossible = -1;

    [Authored]
    private bool _triggerTelemetry = true;

    private LostItemController _lastCollectedLostItem;
    private bool _correctItemFound;

    /// <summary>From the right thing's delivery until it is in its place, or the pup leaves.</summary>
    public bool CorrectItemFound => _correctItemFound;

    [AliveOrNull]
    public LostItemController LastCollectedLostItem => _lastCollectedLostItem;

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        _correctItemFound &= !caster.CanTrigger;
    }

    protected override bool Accepts(LostItemController item)
        => item.PickupType != WorldObjectPickupBehaviour.ePickupType.None && Alive(m_Entity) && m_Entity.IsValid(item.PickupType);

    protected sealed override void OnRightItem(LostItemController item, Character character) => OnCorrectItemFound(item, character);

    protected sealed override void OnWrongItem(LostItemController item)
    {
        base.OnWrongItem(item);
        OnWrongItemFound(item);
    }

    protected virtual void OnCorrectItemFound(LostItemController item, Character character)
    {
        _correctItemFound = true;
        TakeFrom(character, item);
        if (_triggerTelemetry)
        {
            var data = CurrentWorldObject.WorldObjectData;
            SendEvent(data, eSandboxActivityStatus.STARTED, eCompleteDetail.NONE, popupEnabled: false, forceEnd: false, percentScore: 0);
            SendEvent(data, eSandboxActivityStatus.ENDED, eCompleteDetail.NONE, popupEnabled: false, forceEnd: false, percentScore: 0);
        }
        item.SetItemToFound(OnItemReachedReceiver, GetItemGoToDestination());
        _lastCollectedLostItem = item;
        IfAlive(ReceiveItemTriggers.OnItemFound)?.TriggerBehavior();
    }

    protected void TakeFrom(Character character, LostItemController item)
    {
        DoReleaseObjectWithoutDrop(character);
        // Among the things of its area again, which takes it along when it goes.
        item.WorldObject.Transform.SetParent(CurrentWorldObject.Transform.Parent ?? CurrentWorldObject.Transform);
    }

    protected virtual void DoReleaseObjectWithoutDrop(Character character)
    {
        KeyValuePair<string, object>[] details = _optionalNbTreatsPossible < 0 ? [] : [new("PickupNbTreatsPossible", _optionalNbTreatsPossible)];
        character.GetCharacterController<BasePickupController>()?.ReleaseObjectWithoutDrop(_triggerTelemetry, details);
    }

    protected virtual void OnWrongItemFound(LostItemController item)
    {
        _correctItemFound = false;
        IfAlive(ReceiveItemTriggers.OnWrongItem)?.TriggerBehavior();
    }

    protected virtual void OnItemReachedReceiver(LostItemController item)
    {
        IfAlive(ReceiveItemTriggers.OnItemReached)?.TriggerBehavior();
        _correctItemFound = false;
    }

    protected virtual Transform GetItemGoToDestination() => m_ItemDestinations is { Length: > 0 } ? m_ItemDestinations[0] : null;
}
