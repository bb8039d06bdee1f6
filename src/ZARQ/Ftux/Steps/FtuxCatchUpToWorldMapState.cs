using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Ftux;

/// <summary>Gives the blue button on the shorter first day, right after the first mission, and opens the roads that the longer day has opened by then.</summary>
public sealed class FtuxCatchUpToWorldMapState : FtuxUnlockWorldMapState
{
    private const int DORVO_UNLOCKED_INDEX = 2;
    private const int LIRRA_UNLOCKED_INDEX = 0;

    public override void OnBegin()
    {
        base.OnBegin();
        Locator.Get<WorldObjectService>()?.GetWorldObjectsWithTag(eWorldObjectTag.FTUX_BIRD_HOUSE_TO_DISABLE).ForEach(static thing => IfAlive(thing)?.SetObjectActive(false));
    }

    protected override void PreparePups()
    {
        Locator.Get<CharacterService>()?.ResetCharacterWorldStates();
        UnlockPrizeLevel(DORVO_UNLOCKED_INDEX, LIRRA_UNLOCKED_INDEX);
    }

    protected override void OnThanked()
    {
        GetFtuxController<FtuxController>()?.SetAreas(false);
        GetFtuxController<FtuxController>()?.OpenRoads();
    }
}
