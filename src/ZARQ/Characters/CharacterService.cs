using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.Pausing;
using ZARQ.Entity;
using ZARQ.Services;

namespace ZARQ.Characters;

/// <summary>
/// Owns the pups of a scene: loads them, moves them on, knows which one is played, and keeps where each was left.
/// </summary>
public class CharacterService : SerializedService, IGameSetup, IPausable
{
    public const string ON_FOOT_SUBSTRING = "Foot";
    public const string SAVE_FOLDER_SUFFIX = "SaveFiles/";
    public const string SAVE_FILE_NAME = "CharacterSaveFile.dat";
    public const string CURRENT_CHARACTER_NAME_SAVE_KEY = "CurrentCharacterName";
    public const CharacterName DEFAULT_CURRENT_CHARACTER_NAME = CharacterName.DORVO;
    public const CharacterName FTUX_CURRENT_CHARACTER_NAME = CharacterName.DORVO;
    public const float SWAP_CHARACTER_DELAY = 0.5f;
    public const float SWAP_CHARACTER_SPAWN_POSITION_OFFSET = 3;
    public const float SWAP_CHARACTER_SPAWN_NEAR_OFFSET = 0.5f;

    /// <summary>A pup within 35 m is not fetched.</summary>
    public const float SWAP_CHARACTER_MAX_DISTANCE_SQUARED = 1225;

    public const int ACTIVE_AUDIO_LISTENER_HANDER_PRIORITY = 3;
    public const int DEFAULT_AUDIO_LISTENER_HANDER_PRIORITY = 1;
    public const int ACTIVE_CHARACTER_PRIORITY = 45;
    public const int DEFAULT_CHARACTER_PRIORITY = 50;
    public const int MAX_SHADOWS = 5;
    public const float ON_FOOT_SHADOW_RADIUS = 0.65f;
    public const float IN_VEHICLE_SHADOW_RADIUS = 1.56f;
    public const float MANUAL_MOVE_DESTINATION_FORWARD_MULTIPLIER = 2;

    [Authored]
    protected CharacterGroupCollection m_CharacterGroupCollection;

    [Authored]
    protected CharacterWorldStateCollection m_DefaultWorldStateCollection;

    [Authored]
    protected CharacterVODefinition m_CharacterVODefinition;

    [Authored]
    protected CharacterCostumeDefinition m_CharacterCostumeDefinition;

    /// <summary>The pups come with the service instead of when the game is set up.</summary>
    [Authored]
    protected bool m_InitCharactersOnInitialization;

    [Authored]
    protected bool m_SaveRuntimeWorldState;

    /// <summary>Where the pups stand that the scene brought itself.</summary>
    [Authored]
    protected Transform m_UserCharacterSpawnLocation;

    [Authored]
    protected List<Character> m_CharactersInScene = [];

    /// <summary>All loaded pups stand below it.</summary>
    [Authored]
    protected Transform m_CharactersAnchor;

    [Authored]
    protected CharacterTransitionVisual m_TransitionVisual;

    /// <summary>Every pup that was being loaded is there.</summary>
    public event Action OnCharacterLoadedAndInitialized { add { } remove { } }

    public event Action<Character> OnCurrentCharacterChanged { add { } remove { } }

    public event Action<IGameSetup> OnReady { add { } remove { } }

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Character;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.Character;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.Character;

    /// <summary>The form that the player drives or walks.</summary>
    [AliveOrNull]
    public Character CurrentCharacter => null;

    /// <summary>The one that the player is on the way to.</summary>
    [AliveOrNull]
    public Character IncomingCharacter => null;

    [AliveOrNull]
    public Transform CharactersAnchor => m_CharactersAnchor;

    /// <summary>Every form there is, loaded or registered.</summary>
    public IReadOnlyList<Character> Characters => [];

    /// <summary>The pup gets out of its vehicle, and back in, as the ground below it asks.</summary>
    public bool CheckCharacterFormOnLateUpdate { get; set; } = true;

    public bool CanSwapCharacters { get; set; } = true;

    public bool SetShadowsOnLateUpdate { get; set; } = true;

    public CharacterName PreviousCharacterName => CharacterName.NONE;

    public CharacterID PreviousCharacterID => CharacterID.NONE;

    public CharacterID InitialCurrentCharacterID => CharacterID.NONE;

    public CharacterName InitialCurrentCharacterName { get; set; }

    /// <summary>No point without saved places.</summary>
    public Vector3 InitialCharacterPosition => Vector3.NoPoint;

    /// <summary>Where the next pup comes to; used once.</summary>
    public EntityData InitialSpawnEntityData { get; set; }

    /// <summary>From how high a free place is looked for.</summary>
    [AliveOrNull]
    public Transform CharacterSwapRaycastHeightAnchor { get; set; }

    public string SaveFolderPath => "";

    public string SaveFilePath => "";

    public bool IsReadingSavedFile => false;

    public static bool IsCharacterIDOnFoot(CharacterID characterID) => characterID.ToString().Contains(ON_FOOT_SUBSTRING);

    public bool IsReady() => false;

    public void SetupGame()
    {
    }

    /// <summary>From here on the pups move.</summary>
    public void StartGame()
    {
    }

    public void OnPause()
    {
    }

    public void OnResume()
    {
    }

    [AliveOrNull]
    public Character GetCharacter(CharacterID characterID) => null;

    [AliveOrNull]
    public Character GetCharacterOtherForm(Character character) => null;

    [AliveOrNull]
    public Character GetCurrentCharacterOtherForm() => null;

    public CharacterID GetCharacterVehicleID(CharacterName characterName) => CharacterID.NONE;

    public AssetReference GetCharacterVehicleReference(CharacterName characterName) => null;

    /// <summary>A pup in a costume says what it says at home.</summary>
    [AliveOrNull]
    public CharacterVOData GetCharacterVOData(CharacterName characterName) => null;

    [AliveOrNull]
    public CharacterCostumeData GetCharacterCostumeData(CharacterName characterName) => null;

    public bool AreAllLoadersDone() => true;

    public bool IsCharacterChangingForm() => false;

    /// <summary>The pup stands and does nothing else.</summary>
    public bool CanTriggerPayoff() => false;

    public int GetUnlockedCharacterCount() => 0;

    public int GetAllAvailableCharactersCount() => 0;

    public void SetAsCurrentCharacter(Character character)
    {
    }

    public void RegisterNotificationReceiver(ICharacterNotification receiver)
    {
    }

    public void UnregisterNotificationReceiver(ICharacterNotification receiver)
    {
    }

    /// <summary>The callback comes when the pup stands in the world; at once when it does already.</summary>
    public void LoadOtherCharacter(CharacterName characterName, Action<CharacterLoader> callback, bool showLoadingIcon, Vector3? position = null, Vector3? rotation = null)
    {
    }

    public void UnloadCharacter(CharacterName characterName)
    {
    }

    /// <summary>Takes care of a pup that somebody else made.</summary>
    public void RegisterCustomCharacter(Character character)
    {
    }

    public void UnregisterCustomCharacter(Character character)
    {
    }

    public void SetActive(CharacterName characterName, bool active)
    {
    }

    public void ToggleNonRacingCharacters(bool enable)
    {
    }

    /// <summary>Moves a pup away from others it stands in.</summary>
    public void FixCharacterOverlap(Character character)
    {
    }

    /// <summary>Notes where the pup is, if it may be found there again.</summary>
    public void UpdateSerializedData(Character character)
    {
    }

    public void OverrideSerializedData(CharacterName characterName, Vector3 position, Vector3 eulerAngles)
    {
    }

    /// <summary>All pups are at home again.</summary>
    public void ResetCharacterWorldStates()
    {
    }

    /// <summary>Whether another pup is on its way to the player.</summary>
    public bool TrySwapCharacter(CharacterSwapData data) => false;

    /// <param name="isTransition">With a jump, and the pup goes on with what it was about to do.</param>
    public bool TrySwapCharacterForm(bool toOnFoot, bool isTransition, Character currentCharacterOverride = null) => false;

    /// <summary>The callback hears whether the pup stands on the ground.</summary>
    public void ForceSwapToPupOnGround(Action<bool> callback)
    {
    }

    public void SetManualMoveDestinationToAfterFormChangePosition()
    {
    }
}
