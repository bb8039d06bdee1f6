using Engine.Objects;
using Engine.Screen.Controls;
using ZARQ.Racing;
using ZARQ.WorldObjects;

namespace ZARQ.GameScene;

/// <summary>The pause of a race in the stadium.</summary>
public class MotoRacePauseMenu : PauseMenu
{
    [Authored]
    protected Button m_RestartButton;

    protected WorldObject m_RaceWO;
    protected WorldObjectRacingController m_RaceController;
}
