using Engine.Numbers;
using Engine.Objects;
using Roded.Pausing;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.Minigames;

/// <summary>A game whose points are a row of stars: each that is found is one, and the music grows with them.</summary>
public abstract class ScoredGameplayState : MinigameGameplayState
{
    /// <summary>Grows with the game.</summary>
    [Authored]
    private GrowingMusic m_Music;

    /// <summary>The face of the speaking pup, which belongs into the corner of the screen.</summary>
    [Authored]
    private Transform m_FaceUIAnchor;

    /// <summary>The bottom left corner of the screen.</summary>
    [Authored]
    private Transform m_BottomLeftAnchor;

    /// <summary>Is moved until the face stands in the corner.</summary>
    [Authored]
    private Transform m_UIOffsetAnchor;

    /// <summary>A player who has half of the score within this number of seconds gets more.</summary>
    [Authored]
    private float m_QuickHalf = 40;

    [Authored]
    protected int m_MoreForQuickPlayers = 3;

    /// <summary>The line when a quick player gets more.</summary>
    [Authored]
    protected string m_MoreVO = "";

    private bool _wasQuick;

    /// <summary>Seconds since it began, without pauses.</summary>
    protected float PlayTime { get; private set; }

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

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        PlayTime += PauseManager.Instance.IsPaused ? 0 : deltaTime;
    }

    /// <summary>Says once that somebody is good at this.</summary>
    protected bool IsQuick(int score, int goal)
    {
        if (_wasQuick || score * 2 < goal || PlayTime >= m_QuickHalf)
        {
            return false;
        }
        return _wasQuick = true;
    }

    protected static void SetGoal(int goal) => Stars?.SetTileCount(goal);

    protected void ShowScore(int score, int goal)
    {
        Stars?.FillDots(score);
        IfAlive(m_Music)?.SetProgress((float)score / goal);
    }
}
