using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>While it lasts, pups leave their vehicle outside the object's zone.</summary>
public class AmbuloZoneState : WorldObjectState
{
    public void TrySwapToCharacterOnFoot(Character character)
    {
    }

    public void TrySwapToCharacterInVehicle(Character character)
    {
    }
}
