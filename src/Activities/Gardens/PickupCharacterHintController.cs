using Engine.Objects;
using ZARQ.Entity;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A sign over a place, shown while a pup carries the thing that belongs there.</summary>
public class PickupCharacterHintController : CharacterHintPopupController
{
    [Authored, Needed]
    private PickupTargetEntity _entity;

    /// <summary>Whether the sign is shown only while a pup carries a fitting thing.</summary>
    [Authored]
    private bool _checkForPickup = true;

    private bool _objectPickedUp;
    private bool _isVisible;

    public bool CheckForPickup
    {
        set
        {
            _checkForPickup = value;
            if (_isVisible && (!value || _objectPickedUp))
            {
                ShowNow();
            }
            else if (!_isVisible && !(value && _objectPickedUp))
            {
                HideNow();
            }
        }
    }

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        Hear<WorldObjectInteractionGameEvent>(OnInteraction);
    }

    public override void Show()
    {
        if (_checkForPickup && !_objectPickedUp)
        {
            HideNow();
        }
        else
        {
            ShowNow();
        }
        _isVisible = true;
    }

    public override void Hide(bool snap)
    {
        base.Hide(snap);
        _isVisible = false;
    }

    private void ShowNow()
    {
        if (!HasNoValidCharacters)
        {
            IsShown = true;
            DoShow();
        }
    }

    private void HideNow()
    {
        IsShown = false;
        DoHide(true);
    }

    private void OnInteraction(WorldObjectInteractionGameEvent interaction)
    {
        if (!Alive(interaction.WorldObject) || interaction.WorldObject.GetController<LostItemController>() is not { } item || !_entity.IsValid(item.PickupType))
        {
            return;
        }
        switch (interaction.EventType)
        {
            case WorldObjectInteractionGameEvent.eEventType.PICKED_UP:
                _objectPickedUp = true;
                if (_isVisible && !IsShown && _checkForPickup)
                {
                    ShowNow();
                }
                break;
            case WorldObjectInteractionGameEvent.eEventType.DROP or WorldObjectInteractionGameEvent.eEventType.COMPLETE_PICKUP:
                _objectPickedUp = false;
                if (IsShown && _checkForPickup)
                {
                    HideNow();
                }
                break;
        }
    }
}
