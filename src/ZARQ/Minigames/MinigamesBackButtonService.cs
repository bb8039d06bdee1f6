namespace ZARQ.Utilities;

/// <summary>The back key in a minigame.</summary>
public class MinigamesBackButtonService : AndroidBackButtonService
{
    protected override void PopulateActions() => m_Actions.AddRange([new ReadyCheckAction(), new PauseMenuAction(), new MinigamesGoToPauseAction(), new DefaultCloseAction()]);
}
