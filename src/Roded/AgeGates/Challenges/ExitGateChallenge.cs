/*
 * Puts a picture on each of several keys and asks for one of them by name. EnableUI arranges the
 * screen and collects the keys, and only then can Reset deal out pictures and choose the answer.
 * Attempt passes input on to the base class once a question exists; IsValidResponse compares it
 * with the answer, dims the shirts and gives feedback on a mistake. Subclasses change how the
 * question is worded.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Roded.AgeGates.Telemetry;
using Roded.UI;

namespace Roded.AgeGates.Challenges;

/// <summary>Asks for the picture on one of several T-shirts. One wrong answer is always allowed.</summary>
public class ExitGateChallenge : AgeGateChallenge
{
    public const string Name = "ExitGate";

    private const float DimmedAlpha = 0.3f;

    /// <summary>The keys that take part.</summary>
    protected readonly List<ZUIButton> ChallengeButtons = [];

    /// <summary>
    /// Filled by Reset with the shirts that were given a picture, so that IsValidResponse can dim
    /// them.
    /// </summary>
    protected readonly List<ExitGateShirtGraphic> ChallengeGraphics = [];

    protected readonly List<string> ConfiguredExitGateImages;

    /// <summary>
    /// The enum name of the picture asked for; null until Reset has had both keys and images to
    /// work with.
    /// </summary>
    private string _answer;

    public ExitGateChallenge(AgeGateViewUi ui, List<string> configuredImages) : base(ui) => ConfiguredExitGateImages = configuredImages;

    public enum ChallengeGraphic
    {
        Apple = 0,
        Cloud = 1,
        Flower = 2,
        Heart = 3,
        House = 4,
        Leaf = 5,
        Airplane = 6,
        Star = 7,
        Sun = 8,
    }

    /// <summary>
    /// Reading always gives 2, whatever was set. The first mistake gives 1 &lt; 2, a retry; the
    /// second gives 2 &lt; 2, which is false, and the gate fails.
    /// </summary>
    public override int MaxRetryCount { get => 2; set => base.MaxRetryCount = value; }

    public override void EnableUI()
    {
        SetCommonUIActive(true);
        ShapeChallenge.PlaceBackground(UI);
        SetupButtons();
    }

    public override void DisableUI() => SetCommonUIActive(false);

    public override void Reset()
    {
        // The base constructor calls Reset before the images are assigned and before any key is
        // known, so that first call ends here.
        if (ChallengeButtons is not { Count: > 0 } || ConfiguredExitGateImages is not { Count: > 0 })
        {
            return;
        }
        // Parsing ignores case and turns each name into the enum's own spelling, so "star" and
        // "Star" count as one picture. A name the enum doesn't know throws.
        var candidates = ConfiguredExitGateImages.Select(static name => Enum.Parse<ChallengeGraphic>(name, ignoreCase: true)).Distinct().ToList();
        var answerIndex = SharedRandom.Range(0, ChallengeButtons.Count);
        // Drawn before the loop, which uses the current picture, removes it and draws the next.
        // With answerIndex 1 and the draws Sun, Leaf, Star, key 0 shows Sun and key 1 shows Leaf,
        // so the answer is "Leaf".
        var graphic = candidates[SharedRandom.Range(0, candidates.Count)];
        var shown = new List<string>();
        for (var i = 0; i < ChallengeButtons.Count; i++)
        {
            var button = ChallengeButtons[i];
            if (i == answerIndex)
            {
                _answer = graphic.ToString();
                SetLocalizedChallengeGraphicQuestion(graphic);
            }
            // The same spelling as in _answer, which matters because IsValidResponse compares with
            // regard to case.
            button.Text.Value = graphic.ToString();
            if (button.GetComponentInChildren<ExitGateShirtGraphic>(true) is { } shirt)
            {
                shirt.SetSprite(Resources.Load<Texture>($"Sprites/ExitGate/{graphic}"));
                ChallengeGraphics.Add(shirt);
                shown.Add(graphic.ToString());
            }
            candidates.Remove(graphic);
            // When the pictures run out, the last one drawn stays for the remaining keys.
            if (candidates.Count > 0)
            {
                graphic = candidates[SharedRandom.Range(0, candidates.Count)];
            }
        }
        TellTelemetry(string.Join(',', shown));
    }

    public override void Attempt(string input, Action<AgeGateChallengeResponse> onResponse)
    {
        // Input without a question, or an empty one, is ignored and doesn't use up an attempt.
        if (!string.IsNullOrEmpty(_answer) && !string.IsNullOrEmpty(input))
        {
            base.Attempt(input, onResponse);
        }
    }

    public override bool IsValidResponse(string input)
    {
        var isRight = string.Equals(input, _answer, StringComparison.Ordinal);
        if (!isRight && Alive(UI))
        {
            UI.DoFailFeedback();
        }
        // Happens after right and wrong answers alike.
        ChallengeGraphics.ForEach(static shirt => shirt.SetAlpha(DimmedAlpha));
        return isRight;
    }

    protected virtual void SetLocalizedChallengeGraphicQuestion(ChallengeGraphic graphic) => Title = GetText($"AGEGATE_TSHIRT_{graphic}");

    /// <summary>
    /// The exit gate's parts and the ordinary ones take turns: whatever one side shows, the other
    /// hides, so passing false brings the ordinary screen back.
    /// </summary>
    protected void SetCommonUIActive(bool isActive)
    {
        if (Alive(UI))
        {
            SetActive(UI.BackgroundGrayscaleImage, !isActive);
            UI.ShowCloseButton = !isActive;
            SetActive(UI.KeypadTShirt, isActive);
            SetActive(UI.ExitGateContent, isActive);
            ShapeChallenge.ShowNumbers(UI, !isActive);
        }
    }

    protected void SetupButtons() => ChallengeButtons.AddRange(ShapeChallenge.FindButtons(UI));

    private void TellTelemetry(string images)
    {
        // AttemptsCount is still 0 for the first question and 1 after one answer. The first
        // question also reports "NoAttempt" for the second, so those properties are filled even
        // when the first answer is right.
        if (AttemptsCount == 0)
        {
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.FirstAttemptCorrectAnswer, _answer);
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.FirstAttemptImagesShown, images);
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.SecondAttemptCorrectAnswer, "NoAttempt");
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.SecondAttemptImagesShown, "NoAttempt");
        }
        else if (AttemptsCount == 1)
        {
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.SecondAttemptCorrectAnswer, _answer);
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.SecondAttemptImagesShown, images);
        }
    }
}
