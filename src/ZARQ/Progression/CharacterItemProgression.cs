using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Worlds;

namespace ZARQ.Progression;

/// <summary>
/// What the treats of one world unlock: each pup has its own list. Pups with a place of their own collect for
/// themselves; all others share one order.
/// </summary>
public sealed class CharacterItemProgression : ItemProgression
{
    public List<CharacterLockedItems> LockedItemsByCharacter => null;

    public List<LinearLockedItemData> LinearProgressionTelemetryNames => null;

    public int TotalPrizeCount => 0;

    public string CurrentLinearTreatCountSaveKey => "Linear";

    public int CurrentLinearIndex => 0;

    public override int LockedGroupsCount => 0;

    public override int NONE => 0;

    public override int GetUnlockStatus(int lockID) => 0;

    public override LockedItems GetGroupByIndex(int index) => null;

    public CharacterLockedItems GetCharacterLockedItems(CharacterName character) => null;

    public Location GetProgressionLocation(CharacterName character) => Location.None;

    public CharacterName GetProgressionCharacterForLocation(Location location) => CharacterName.NONE;

    public CharacterName GetCharacterForLockedItemId(string itemId) => CharacterName.NONE;

    public int GetNumRewards(CharacterName character) => 0;

    public string GetRewardName(CharacterName character, int index) => null;

    public List<string> GetUnlockedRewardNames(CharacterName character) => [];

    public int GetNextLinearIndex() => 0;

    public LockedItemID GetLockedItemID(LinearLockedItemData data, out int lockID, out int position)
    {
        (lockID, position) = (NONE, 0);
        return null;
    }

    /// <summary>Whose turn it is in the shared order; nobody's at its end.</summary>
    public CharacterName GetNextItemToUnlockCharacterName() => CharacterName.NONE;

    public void ResetLinearProgression()
    {
    }

    [Serializable]
    public sealed class CharacterLockedItems : LockedItems
    {
        public CharacterName CharacterName = CharacterName.DORVO;

        /// <summary>None for a pup that shares its treats.</summary>
        public Location ProgressionLocation;

        public override object SaveKey => CharacterName;

        public override int LockedByID => (int)CharacterName;
    }

    [Serializable]
    public sealed class LinearLockedItemData
    {
        [Authored]
        public string m_TelemetryName = "";

        [Authored]
        public CharacterName m_CharacterName;
    }
}
