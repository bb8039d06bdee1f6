using System.Collections.Generic;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.WorldObjects;
using Keys = ZARQ.Flow.FlowConstants.FlowParameters;

namespace ZARQ.Flow;

/// <summary>The parameters that a closing screen hands to the town.</summary>
public sealed class TownParameters(Dictionary<string, object> table) : ViewParameters(table)
{
    public bool IsGoingToSettings => Has(Keys.GOING_TO_SETTINGS);

    public bool IsDebugTeleport => Has(Keys.DebugTeleport);

    /// <summary>The pup that the player has taken from the tray; null when none.</summary>
    public CharacterName? ChosenCharacter => Table.GetValueOrDefault(Keys.CHARACTER_SELECTED) as CharacterName?;

    /// <summary>The tray says that a pup was chosen.</summary>
    public bool HasChosenCharacter => Has(Keys.CHARACTER);

    public bool IsSeasonalTreat => Get<bool>(Keys.IS_SEASONAL_SUPER_TREAT);

    /// <summary>An activity had the pup eat, and goes on now.</summary>
    public bool IsFromActivity => Has(Keys.TREAT_REWARD_ACTIVITY_BEHAVIOUR);

    public TRActivityBehaviour TreatRewardActivity => Find<TRActivityBehaviour>(Keys.TREAT_REWARD_ACTIVITY_BEHAVIOUR);
}
