using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Fetches the pup that a world object's popup shows, for those who then send it there.</summary>
internal sealed class CharacterSummoner(ICharacterNotification waiting)
{
    private WorldObject m_WorldObject;

    /// <summary>The pup that was fetched; none while nobody waits.</summary>
    public CharacterName Summoned { get; private set; }

    public static bool IsCurrentCharacterValid(WorldObject worldObject)
        => Locator.Get<CharacterService>()?.CurrentCharacter is { } character && IfAlive(worldObject)?.WorldObjectData?.IsCharacterValid(character.CharacterName) is true;

    /// <summary>The one who waits hears of it when the pup is there, unless it isn't coming.</summary>
    public void Summon(WorldObject worldObject)
    {
        var summoned = IfAlive(worldObject)?.GetController<CharacterHintPopupController>()?.GetCurrentShownCharacterName() ?? CharacterName.NONE;
        if (summoned == CharacterName.NONE || Locator.Get<CharacterService>() is not { } characters)
        {
            return;
        }
        var previous = characters.CurrentCharacter?.CharacterName ?? CharacterName.NONE;
        (m_WorldObject, Summoned) = (worldObject, summoned);
        worldObject.RegisterNotificationReceiver(waiting);
        if (characters.TrySwapCharacter(new CharacterSwapData { CharacterName = summoned, ForceSpawnNear = true, ShowLoadingIcon = true }))
        {
            CharacterChangeGameEvent.SendEvent(CharacterChangeGameEvent.eChangePointType.INTERACTION_TASK, previous, summoned);
        }
        else
        {
            StopWaiting();
        }
    }

    /// <summary>Whether this is the one, and may begin: a feast that came up meanwhile goes first, as it does for a pup that is on its way.</summary>
    public bool IsReady(Character newCharacter)
    {
        if (newCharacter.CharacterName != Summoned)
        {
            return false;
        }
        StopWaiting();
        return !ItemProgressionService.PayoffInProgress(checkTreatReachedMeter: true);
    }

    public void StopWaiting()
    {
        Summoned = CharacterName.NONE;
        IfAlive(m_WorldObject)?.UnregisterNotificationReceiver(waiting);
        m_WorldObject = null;
    }
}
