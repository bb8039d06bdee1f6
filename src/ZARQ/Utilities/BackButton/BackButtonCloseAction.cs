/*
 * Declines each press of the back key: CanTriggerAction is constantly false, and the other
 * overrides have empty bodies, so parameters given to Initialize are neither read nor kept.
 */
using System.Collections.Generic;

namespace ZARQ.Utilities;

/// <summary>Lets a screen close itself.</summary>
public class BackButtonCloseAction : AndroidBackButtonAction
{
    public const string TARGET_VIEW = "TargetView";
    public const string CLOSE_ACTION = "CloseAction";

    public override void Initialize(Dictionary<string, object> parameters)
    {
    }

    public override void Dispose()
    {
    }

    public override bool CanTriggerAction() => false;

    public override void TriggerAction()
    {
    }
}
