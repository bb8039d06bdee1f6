using System.Collections.Generic;
using Roded.Flow;
using ZARQ.Minigames.TreatReward;
using ZARQ.WorldObjects;
using Keys = ZARQ.Flow.FlowConstants.FlowParameters;

namespace ZARQ.Flow;

/// <summary>The parameters with which the screen for eating a treat opens, and which it gives back to the town.</summary>
public sealed class TreatRewardParameters(Dictionary<string, object> table) : ViewParameters(table)
{
    public bool IsSeasonal { get => FindFlag(Keys.IS_SEASONAL_SUPER_TREAT) == true; set => Set(Keys.IS_SEASONAL_SUPER_TREAT, value); }

    /// <summary>A treat that lies in the world and is lent for it.</summary>
    public TRTreatVisual TreatVisual { get => Find<TRTreatVisual>(Keys.TR_TREAT_VISUAL); set => Set(Keys.TR_TREAT_VISUAL, value); }

    /// <summary>The activity that goes on afterwards.</summary>
    public TRActivityBehaviour Activity { get => Find<TRActivityBehaviour>(Keys.TREAT_REWARD_ACTIVITY_BEHAVIOUR); set => Set(Keys.TREAT_REWARD_ACTIVITY_BEHAVIOUR, value); }
}
