using System.Collections.Generic;
using Roded.Flow;

namespace ZARQ.Flow;

/// <summary>The parameters of the tray with the pups.</summary>
public sealed class CharacterTrayParameters(Dictionary<string, object> table) : ViewParameters(table)
{
    private const string TriggerHintKey = "TriggerHint";

    /// <summary>The tray shows how it is used; that it is named is enough.</summary>
    public bool IsTriggeringHint
    {
        get => Has(TriggerHintKey);
        set
        {
            if (value)
            {
                Set(TriggerHintKey, null);
            }
            else
            {
                Table.Remove(TriggerHintKey);
            }
        }
    }

    public bool IsAppLaunch { get => Get<bool>(FlowConstants.FlowParameters.IS_APP_LAUNCH); set => Set(FlowConstants.FlowParameters.IS_APP_LAUNCH, value); }
}
