using Engine.Motion;
using Engine.Objects;
using Roded.Sprites;

namespace ZARQ.UI;

/// <summary>A star on a bar. It lights up when the score has come as far.</summary>
public class MeterStar : SceneComponent
{
    public const string METER_STAR_OFF = "Highscore_UI_StarMeter_Off";
    public const string METER_STAR_ON = "Highscore_UI_StarMeter_On";

    [Authored, Needed]
    protected RodedSprite m_Star;

    [Authored]
    protected TimelinePlayer m_Timeline;

    private float m_RequiredScore;

    public bool HasReachedScore { get; private set; }

    /// <summary>Dark again.</summary>
    public void SetupStar(float requiredScore)
    {
        (m_RequiredScore, HasReachedScore) = (requiredScore, false);
        m_Star.SwitchSprite(METER_STAR_OFF);
    }

    public void TryActivateStar(float currentScore)
    {
        if (!HasReachedScore && m_RequiredScore <= currentScore)
        {
            OnStarReachedScore();
        }
    }

    public void OnStarReachedScore()
    {
        HasReachedScore = true;
        m_Star.SwitchSprite(METER_STAR_ON);
        IfAlive(m_Timeline)?.Play();
    }
}
