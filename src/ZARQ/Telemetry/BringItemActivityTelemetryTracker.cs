/*
 * Adapts the tracking of picked-up things to those that are brought in an activity. It decides
 * which interactions count, and finds out how many things of the same kind were still to be
 * brought when the event started. That number is taken once in OnStartNewEvent and kept, so things
 * completed later don't change what is reported.
 */
using System.Globalization;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Telemetry;

/// <summary>Follows things that a pup brings in the steps of an activity, without its pickup tool.</summary>
public sealed class BringItemActivityTelemetryTracker : PickupItemTelemetryTracker
{
    /// <summary>Which of the thing's tags the others of its kind have too.</summary>
    private const string BRING_ITEM_TAG_INDEX = "BringItemTagIndex";

    private int m_ItemsAvailableOnEventStart = 1;

    protected override bool TrackPickupStateEvent => false;

    protected override bool TrackCharacterSwitch => false;

    protected override bool IsInterationValid(WorldObjectInteractionGameEvent interaction)
        => interaction.WorldObjectBehaviour is WorldObjectInteractionGameEventBehaviour
            && IfAlive(interaction.WorldObject)?.WorldObjectData is { ActivityType: WorldObjectData.eActivityType.BRING_ITEM };

    protected override void OnStartNewEvent()
    {
        // Stays 1 when the index is missing, isn't a whole number or lies outside the tags: with
        // three tags, "2" is accepted but "3" is not.
        m_ItemsAvailableOnEventStart = 1;
        if (CurrentPickupItem?.WorldObjectData is { } data && data.GetCustomDataValue(BRING_ITEM_TAG_INDEX, out var text)
            && int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var index) && index >= 0 && index < data.WorldObjectTags.Count
            && Locator.Get<WorldObjectService>() is { } objects)
        {
            // Only things with a completed activity are left out; one without data still counts.
            m_ItemsAvailableOnEventStart = objects.GetWorldObjectsWithTag((eWorldObjectTag)data.WorldObjectTags[index]).FindAll(static item => item.WorldObjectData is not { CompletedActivity: true }).Count;
        }
    }

    protected override string GetItemsAvailableForPickup() => Text(m_ItemsAvailableOnEventStart);
}
