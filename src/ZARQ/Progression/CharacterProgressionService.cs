using System;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Store;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Progression;

/// <summary>Turns the treats of the pups into new things in their worlds.</summary>
public partial class CharacterProgressionService : ItemProgressionService
{
    public const int DEFAULT_VALUE_PER_TREAT = 1;

    /// <summary>How each pup's treats and badges look.</summary>
    [Authored]
    protected CharacterUIDefinition m_TreatColours;

    [Authored]
    protected ExpansionPackDefinition m_ExpansionPackDefinition;

    [Authored]
    protected WorldItemProgressionDictionary m_WorldCharacterItemProgression = [];

    /// <summary>Told the id of the prize, or nothing for one without an item.</summary>
    public event Action<string> OnPayoffStarted
    {
        add { }
        remove { }
    }

    public event Action<string> OnPayoffCompleted
    {
        add { }
        remove { }
    }

    /// <summary>Told once, at the next reveal.</summary>
    public event Action OnItemRevealPayoffStarted
    {
        add { }
        remove { }
    }

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.CharacterProgression;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.CharacterProgression;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.CharacterProgression;

    public CharacterUIDefinition CharacterUIDefinition => m_TreatColours;

    public ExpansionPackDefinition ExpansionPackDefinition => m_ExpansionPackDefinition;

    /// <summary>How much one treat adds.</summary>
    public int ValuePerTreat { get; set; } = DEFAULT_VALUE_PER_TREAT;

    public CharacterName CurrentLockedByCharacter => CharacterName.NONE;

    public World CurrentRewardWorldType => World.NONE;

    public CharacterItemProgression GetItemProgressionByWorld(World world) => null;

    public CharacterItemProgression GetItemProgressionByCharacter(CharacterName character) => null;

    /// <summary>Whose treats are collected at a place; none where all share theirs.</summary>
    public CharacterName GetProgressionCharacterForLocation(Location location) => CharacterName.NONE;

    /// <summary>Whose colours the meter and the treats wear at a place.</summary>
    public CharacterName GetVisualProgressionCharacterForLocation(Location location) => CharacterName.NONE;

    /// <summary>Whether a pup shares its world's treats; else the place where it collects its own.</summary>
    public bool IsCharacterPartOfLinearRewards(CharacterName character, out Location location)
    {
        location = Location.None;
        return true;
    }

    public bool IsCurrentRewardLinear(out Location location) => IsCharacterPartOfLinearRewards(CurrentLockedByCharacter, out location);

    /// <summary>How many of a pup's items are unlocked.</summary>
    public int GetUnlockStatus(CharacterName character) => 0;

    /// <summary>Who still locks an item; 0 when nobody does.</summary>
    public int ItemIsLockedBy(string itemId) => 0;

    public bool IsTypeLocked(LockedItemController.LockedByType type) => false;

    public CharacterName ItemIsLinkedWith(string itemId) => CharacterName.NONE;

    public bool AllCurrentAreaRewardsUnlocked() => false;

    public bool CanPlayBackgroundMusicDuringCharacterPayoff(Location location) => true;

    public override void ResetTreatCounts()
    {
    }

    protected override string GetSaveKey(int lockID) => "";

    protected override int GetPrizeRequirement(int prizeIndex) => 0;

    protected override void LoadTreatCounts()
    {
    }

    protected override void TriggerProgressVO(bool isRewardPending)
    {
    }

    protected override void CacheUIHandler()
    {
    }
}
