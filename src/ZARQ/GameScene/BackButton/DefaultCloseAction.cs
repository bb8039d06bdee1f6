namespace ZARQ.Utilities;

/// <summary>Closes whatever lies on top.</summary>
public sealed class DefaultCloseAction : BackButtonAction
{
    public override bool CanTriggerAction() => true;

    public override void TriggerAction() => Close();
}
