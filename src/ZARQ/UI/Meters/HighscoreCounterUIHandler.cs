using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Progression;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>A bar with three stars, each where its score is reached.</summary>
public class HighscoreCounterUIHandler : DUVKTreatCounterUIHandler
{
    public const string UI_ICON_PARAMETER = "HighscoreCounterIconParameter";
    public const string FIRST_START_VALUE_PARAMETER = "HighscoreFirstStarParameter";
    public const string SECOND_START_VALUE_PARAMETER = "HighscoreSecondStarParameter";
    public const string THIRD_START_VALUE_PARAMETER = "HighscoreThirdStarParameter";

    [Authored]
    protected List<MeterStar> m_Stars = [];

    // The ends of the bar, empty and full.
    [Authored, Needed]
    protected Transform m_MeterStartAnchor;

    [Authored, Needed]
    protected Transform m_MeterEndAnchor;

    private int m_TotalScore;

    public int CurrentScore { get; private set; }

    public int StarsReached => m_Stars.Count(static star => star.HasReachedScore);

    /// <summary>From 0 to 1, in stars.</summary>
    public float CurrentScoreRatio => (float)StarsReached / m_Stars.Count;

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        if (TryGetNumber(FIRST_START_VALUE_PARAMETER, out var first) && TryGetNumber(SECOND_START_VALUE_PARAMETER, out var second) && TryGetNumber(THIRD_START_VALUE_PARAMETER, out var third))
        {
            SetHighscoreValues(first, second, third);
        }
        if (OptionalParameters?.GetValueOrDefault(UI_ICON_PARAMETER) is { } icon)
        {
            SetIconSprite(icon);
        }
    }

    public override void ProcessCommand(eUICommand command, string value)
    {
        base.ProcessCommand(command, value);
        switch (command)
        {
            case eUICommand.HIGHSCORE_ICON:
                SetIconSprite(value);
                break;
            case eUICommand.HIGHSCORE_SET_STARS_METER_VALUES:
                var scores = value.Split(',').Select(static score => int.Parse(score, CultureInfo.InvariantCulture)).ToArray();
                SetHighscoreValues(scores[0], scores[1], scores[2]);
                break;
        }
    }

    /// <summary>Begins anew, with each star at its score.</summary>
    public void SetHighscoreValues(int firstStarScore, int secondStarScore, int thirdStarScore)
    {
        (CurrentScore, m_TotalScore) = (0, thirdStarScore);
        SetTreatProgression(0);
        foreach (var (star, score) in m_Stars.Zip([firstStarScore, secondStarScore, thirdStarScore]))
        {
            star.SetupStar(score);
            star.Transform.Position = Vector3.Lerp(m_MeterStartAnchor.Position, m_MeterEndAnchor.Position, (float)score / thirdStarScore);
        }
    }

    public void OnScoreIncrease(int score)
    {
        CurrentScore = Math.Min(CurrentScore + score, m_TotalScore);
        SetTreatProgression((float)CurrentScore / m_TotalScore);
        OnTreatReachedMeter();
        m_Stars.ForEach(star => star.TryActivateStar(CurrentScore));
    }

    // A gift would cover the game. A full treat meter waits until the stars have gone.
    protected override void OnShowing()
    {
        base.OnShowing();
        Locator.Get<CharacterProgressionService>()?.GiftsOff.Take(this);
    }

    protected override void OnHidden()
    {
        base.OnHidden();
        Locator.Get<CharacterProgressionService>()?.GiftsOff.GiveBack(this);
    }

    private bool TryGetNumber(string parameter, out int number)
    {
        number = 0;
        return OptionalParameters?.GetValueOrDefault(parameter) is { } text && int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
    }
}
