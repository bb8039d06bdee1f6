namespace ZARQ.Utilities;

/// <summary>The back key in a minigame.</summary>
public class MinigamesBackButtonService : AndroidBackButtonService
{
}
