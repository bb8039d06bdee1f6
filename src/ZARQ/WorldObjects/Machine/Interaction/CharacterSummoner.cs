using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Changes to the pup that the popup of a world object shows.</summary>
internal sealed class CharacterSummoner(ICharacterNotification waiting)
{
    private WorldObject m_WorldObject;

    /// <summary>The pup that was fetched; none while nobody waits.</summary>
    public CharacterName Summoned { get; private set; }

    public static bool IsCurrentCharacterValid(WorldObject worldObject)
        => Locator.Get<CharacterService>()?.CurrentCharacter is { } character && IfAlive(worldObject)?.WorldObjectData?.IsCharacterValid(character.CharacterName) is true;

    /// <summary>Calls the pup. The receiver is notified when it is there, unless the pup can't come.</summary>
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
