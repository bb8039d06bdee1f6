namespace ZARQ.Utilities;

/// <summary>Closes the topmost screen.</summary>
public sealed class DefaultCloseAction : BackButtonAction
{
    public override bool CanTriggerAction() => true;

    public override void TriggerAction() => Close();
}
