namespace ZARQ.Utilities;

/// <summary>The back key before a mission.</summary>
public class MissionBriefingBackButtonService : AndroidBackButtonService
{
    protected override void PopulateActions() => m_Actions.Add(new BackButtonCloseAction());
}
