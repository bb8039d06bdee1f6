using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using Roded.Sprites;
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

    // In the units of the badge.
    private const float IconSize = 84;

    [Authored]
    protected RodedSprite m_IconSprite;

    /// <summary>A thing of the town stands here instead of a drawing.</summary>
    [Authored]
    protected Transform m_IconThing;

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

    /// <summary>A drawing by its name, or a model by its path.</summary>
    public void SetIconSprite(string sprite)
    {
        IfAlive(m_IconSprite)?.SwitchSprite(sprite);
        if (!Alive(m_IconThing) || !sprite.Contains('/') || Resources.Load<SceneObject>(sprite) is not { } model)
        {
            return;
        }
        foreach (var shown in m_IconThing.Children.ToArray())
        {
            Destroy(shown.SceneObject);
        }
        var thing = Instantiate(model, m_IconThing);
        thing.ChangeLayersRecursively(m_IconThing.SceneObject.Layer);
        // Fits the model into the badge, whatever its own size is.
        var badge = m_TreatTargetAnchor;
        var size = Measure(thing).Size;
        thing.Transform.LocalScale *= IconSize * badge.LossyScale.Y / MathF.Max(size.X, MathF.Max(size.Y, 1e-3f));
        thing.Transform.Position += badge.Position - Measure(thing).Center;
    }

    private static Bounds Measure(SceneObject thing)
        => thing.GetComponentsInChildren<Renderer>().Select(static part => part.Bounds).Aggregate(static (box, part) => Bounds.FromCorners(Vector3.Min(box.Min, part.Min), Vector3.Max(box.Max, part.Max)));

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
