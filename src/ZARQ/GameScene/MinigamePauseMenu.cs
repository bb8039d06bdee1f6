using Engine.Objects;
using Engine.Screen.Controls;

namespace ZARQ.GameScene;

/// <summary>In a minigame, home and back lead to the town.</summary>
public class MinigamePauseMenu : PauseMenu
{
    [Authored]
    protected Button m_RestartButton;
}
