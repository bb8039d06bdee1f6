using System.Collections.Generic;
using Roded.UI.Views.Dialogs;

namespace Roded.Legal;

/// <summary>The parameters of the notice for grown-ups, beside those of every dialog.</summary>
public sealed class LegalPromptParameters(Dictionary<string, object> table) : DialogParameters(table)
{
    /// <summary>Without it the notice is a plain dialog.</summary>
    public bool HasConfiguration => Has(LegalPromptView.LegalConfig);

    public LegalPopupConfiguration Configuration { get => Find<LegalPopupConfiguration>(LegalPromptView.LegalConfig); set => Set(LegalPromptView.LegalConfig, value); }

    /// <summary>The message has no links among its words.</summary>
    public bool IsPlain { get => Has(LegalPromptView.LegalPromptText); set => Set(LegalPromptView.LegalPromptText, value); }

    public bool HasMessage => Has(DialogPromptView.FlowParameterKeys.Text.Message);
}
