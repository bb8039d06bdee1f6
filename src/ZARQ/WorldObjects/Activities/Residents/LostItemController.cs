namespace ZARQ.WorldObjects;

/// <summary>Somebody has lost this thing.</summary>
public class LostItemController : WorldObjectBaseController
{
    public WorldObjectPickupBehaviour.ePickupType PickupType => WorldObjectPickupBehaviour.ePickupType.None;
}
