using Engine.Objects;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>The row of dots that ball games show instead of everything else.</summary>
internal static class Scoreboard
{
    [AliveOrNull]
    public static MinigameUIHandler Find() => Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.COUNTER) as MinigameUIHandler;

    public static void ShowOnly(MinigameUIHandler board, int dots, int filled, string icon)
    {
        Locator.Get<UIService>()?.HideAll(snap: false);
        if (Alive(board))
        {
            board.SetTileCount(dots);
            board.FillDots(filled);
            board.SetIconSprite(icon);
            board.Show(snap: false);
        }
    }
}
