using ZARQ.Characters;
using ZARQ.WorldObjects;

namespace ZARQ.Racing;

/// <summary>A race that stands in the town.</summary>
public class WorldObjectRacingController : WorldObjectBaseController
{
    public void PrepareRace(Character character)
    {
    }

    public void OnRaceOver()
    {
    }
}
