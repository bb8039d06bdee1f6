using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.Minigames;

/// <summary>A game whose points are a row of stars: each that is found is one, and the music grows with them.</summary>
public abstract class ScoredGameplayState : MinigameGameplayState
{
    /// <summary>Grows with the game.</summary>
    [Authored]
    private GrowingMusic m_Music;

    /// <summary>The face of whoever speaks, which belongs into the corner of every screen.</summary>
    [Authored]
    private Transform m_FaceUIAnchor;

    /// <summary>That corner.</summary>
    [Authored]
    private Transform m_BottomLeftAnchor;

    /// <summary>Is moved until the face is there.</summary>
    [Authored]
    private Transform m_UIOffsetAnchor;

    [AliveOrNull]
    private static MinigameUIHandler Stars => Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.COUNTER) as MinigameUIHandler;

    public override void OnBegin()
    {
        base.OnBegin();
        if (Alive(m_UIOffsetAnchor) && Alive(m_BottomLeftAnchor) && Alive(m_FaceUIAnchor))
        {
            m_UIOffsetAnchor.Position += new Vector3(m_BottomLeftAnchor.Position.X - m_FaceUIAnchor.Position.X, 0, 0);
        }
    }

    protected static void SetGoal(int goal) => Stars?.SetTileCount(goal);

    protected void ShowScore(int score, int goal)
    {
        Stars?.FillDots(score);
        IfAlive(m_Music)?.SetProgress((float)score / goal);
    }
}
