using System.Globalization;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>The treats of a scored activity, in the colours of the pup that is at home there.</summary>
public class MinigameTreatCounterUIHandler : DUVKTreatCounterUIHandler
{
    public const string TREAT_HIT_METER_ANIM_NAME = CounterUIHandler.TREAT_HIT_METER_ANIM_NAME;
    public const string IDLE_ANIM_NAME = CounterUIHandler.IDLE_ANIM_NAME;

    [Authored]
    protected Animator m_MeterAnimator;

    /// <summary>Plays when it is full.</summary>
    [Authored]
    protected ParticleEmitter _payoffParticle;

    private int m_TotalScore;

    /// <summary>Can be higher than the score that fills the bar.</summary>
    public int CurrentScore { get; private set; }

    /// <summary>1 when it is full.</summary>
    public float ScoreFillPercentage => m_TotalScore > 0 ? (float)CurrentScore / m_TotalScore : 0;

    public override void Show(bool snap)
    {
        WearColours(Locator.Get<CharacterProgressionService>() is { } progression && Locator.Get<SandboxAreaService>() is { } areas
            ? progression.GetVisualProgressionCharacterForLocation(areas.CurrentLocation)
            : CharacterName.GENERIC);
        base.Show(snap);
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_MeterAnimator)?.SetTrigger(IDLE_ANIM_NAME);
    }

    public override void ProcessCommand(eUICommand command, string value)
    {
        base.ProcessCommand(command, value);
        switch (command)
        {
            case eUICommand.MINIGAME_TREAT_COUNTER_ICON:
                SetIconSprite(value);
                break;
            case eUICommand.MINIGAME_TREAT_COUNTER_MAX_SCORE:
                SetMaxScore(int.Parse(value, CultureInfo.InvariantCulture));
                break;
            case eUICommand.MINIGAME_TREAT_COUNTER_ADD_SCORE:
                AddScore(int.Parse(value, CultureInfo.InvariantCulture));
                break;
        }
    }

    /// <summary>Begins anew.</summary>
    public void SetMaxScore(int score)
    {
        (CurrentScore, m_TotalScore) = (0, score);
        SetTreatProgression(0);
    }

    public void AddScore(int score)
    {
        CurrentScore += score;
        SetTreatProgression(ScoreFillPercentage);
        OnTreatReachedMeter();
    }

    public override void SetTreatProgression(float ratio)
    {
        base.SetTreatProgression(ratio);
        if (ratio >= 1)
        {
            IfAlive(_payoffParticle)?.Play();
        }
    }

    public override void OnTreatReachedMeter()
    {
        IfAlive(m_MeterAnimator)?.SetTrigger(TREAT_HIT_METER_ANIM_NAME);
        base.OnTreatReachedMeter();
    }
}
