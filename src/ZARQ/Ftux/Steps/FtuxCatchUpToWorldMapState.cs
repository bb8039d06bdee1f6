using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Ftux;

/// <summary>The same on the shorter day, which comes here right after the first mission: what the longer one has opened by then opens now.</summary>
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
