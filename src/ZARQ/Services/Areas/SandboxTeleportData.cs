using System;
using Engine;
using Engine.Numbers;
using ZARQ.Characters;
using ZARQ.Entity;
using ZARQ.Worlds;

namespace ZARQ.Services;

/// <summary>Where somebody wants to travel to, and how. May be kept and used again.</summary>
public sealed class SandboxTeleportData : IDisposable
{
    public const string CHARACTER_SPAWN_ANCHOR_DEFAULT_ID = "CharacterSpawnAnchor";
    public const string CHARACTER_SPAWN_ANCHOR_LOCKED_ID = "LockedCharacterSpawnAnchor";
    public const bool SHOW_LOADING_SCREEN_DEFAULT = true;
    public const bool HIDE_LOADING_SCREEN_DEFAULT = true;
    public const bool HANDLE_UI_DEFAULT = true;
    public const bool TRIGGER_TELEPORT_EVENT_DEFAULT = true;
    public const bool CAN_CHANGE_TO_NONE_DEFAULT = true;
    public const bool DELAY_LOADING_ADJACENT_AREAS = false;

    /// <summary>The object that asked for the journey.</summary>
    public object SourceObject;

    /// <summary>The point at the destination, where it is one.</summary>
    public EntityData CurrentEntityData;

    /// <summary>The screen it was asked from.</summary>
    public string ViewKey = "GAME_SCENE";

    public bool ShowLoadingScreen = SHOW_LOADING_SCREEN_DEFAULT;
    public bool HideLoadingScreen = HIDE_LOADING_SCREEN_DEFAULT;

    /// <summary>Takes the buttons away meanwhile.</summary>
    public bool HandleUI = HANDLE_UI_DEFAULT;

    public bool TriggerTeleportGameEvent = TRIGGER_TELEPORT_EVENT_DEFAULT;

    /// <summary>Where no pup fits, the player may arrive without one.</summary>
    public bool CanChangeToNoneCharacter = CAN_CHANGE_TO_NONE_DEFAULT;

    /// <summary>The pup may go on as soon as its own area is there.</summary>
    public bool DelayLoadingAdjacentAreas = DELAY_LOADING_ADJACENT_AREAS;

    public Location DestinationLocationID;
    public Vector3 DestinationPosition;

    /// <summary>In degrees.</summary>
    public Vector3 DestinationEulerAngles;

    public bool TeleportingToDefaultAnchor;

    /// <summary>From now on areas come and go by themselves.</summary>
    public bool EnableAutoHandling;

    /// <summary>The pup that arrives; the service fills it in.</summary>
    public CharacterName CurrentCharacterName;

    public static string GetCharacterSpawnAnchorIDForLocation(Location location)
        => GameConstants.IsUnlocked(location) ? CHARACTER_SPAWN_ANCHOR_DEFAULT_ID : CHARACTER_SPAWN_ANCHOR_LOCKED_ID;

    /// <summary>To a point of a location, or else to where one arrives there as a rule.</summary>
    public void SetDestination(Location location, eEntityDataType kind, string spawnAnchorID)
    {
        TeleportingToDefaultAnchor = spawnAnchorID == CHARACTER_SPAWN_ANCHOR_DEFAULT_ID;
        switch (kind)
        {
            case eEntityDataType.LockedItemEntityData:
                SetDestination<LockedItemEntityData>(location, spawnAnchorID);
                break;
            case eEntityDataType.NPCMissionEntityData:
                SetDestination<NPCMissionEntityData>(location, spawnAnchorID);
                break;
            case eEntityDataType.PickupTargetEntityData:
                SetDestination<PickupTargetEntityData>(location, spawnAnchorID);
                break;
            case eEntityDataType.SandboxAreaEntityData:
                SetDestination<SandboxAreaEntityData>(location, spawnAnchorID);
                break;
            default:
                SetDestination<EntityData>(location, spawnAnchorID);
                break;
        }
    }

    /// <inheritdoc cref="SetDestination(Location, eEntityDataType, string)"/>
    public void SetDestination<T>(Location location, string spawnAnchorID) where T : EntityData
    {
        var locations = Locator.Get<LocationService>();
        CurrentEntityData = locations?.GetEntity<T>(spawnAnchorID, location) ?? locations?.GetEntity<EntityData>(CHARACTER_SPAWN_ANCHOR_DEFAULT_ID, location);
        DestinationLocationID = location;
        if (CurrentEntityData is null)
        {
            EngineLog.Error($"Nobody can arrive in {location}: it has no {CHARACTER_SPAWN_ANCHOR_DEFAULT_ID}.");
            return;
        }
        (DestinationPosition, DestinationEulerAngles) = (CurrentEntityData.WorldPosition, CurrentEntityData.EulerAngles);
    }

    public void SetDestination(Vector3 position, Vector3 eulerAngles)
    {
        DestinationLocationID = Locator.Get<SandboxAreaService>()?.GetLocation(position) ?? Location.None;
        (DestinationPosition, DestinationEulerAngles) = (position, eulerAngles);
    }

    /// <summary>Back to the usual way of travelling; the destination stays.</summary>
    public void Dispose()
    {
        (SourceObject, CurrentEntityData) = (null, null);
        (ShowLoadingScreen, HideLoadingScreen, HandleUI) = (SHOW_LOADING_SCREEN_DEFAULT, HIDE_LOADING_SCREEN_DEFAULT, HANDLE_UI_DEFAULT);
        (TriggerTeleportGameEvent, CanChangeToNoneCharacter) = (TRIGGER_TELEPORT_EVENT_DEFAULT, CAN_CHANGE_TO_NONE_DEFAULT);
        DelayLoadingAdjacentAreas = DELAY_LOADING_ADJACENT_AREAS;
    }
}
