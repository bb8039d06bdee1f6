using Engine.Objects;
using ZARQ.Characters;
using ZARQ.WorldObjects;

namespace ZARQ.Racing;

/// <summary>A race that stands in the town.</summary>
public class WorldObjectRacingController : WorldObjectBaseController
{
    [Authored]
    private RacePath m_RacePath;

    public RacePath RacePath => m_RacePath;

    public void PrepareRace(Character character)
    {
    }

    public void OnRaceOver()
    {
    }

    public void OnRaceResume()
    {
    }

    public void OnRaceCanceled()
    {
    }

    public void OnRaceRestart()
    {
    }
}
