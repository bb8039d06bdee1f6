/*
 * Gives each key a colour and a shape, picks one key as the answer and asks for it by name. The
 * name is written on the key, kept in Answer for the chosen one and compared exactly with the
 * input. EnableUI shows the shape keys and collects the active ones in ShapeButtons; Reset works
 * on that list and does nothing while it is empty, so the keys must be collected first. The static
 * helpers need only the UI and serve other code in the assembly too.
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

/// <summary>Names one of several shapes by colour and form, for whoever can read that to touch.</summary>
public class ShapeChallenge : AgeGateChallenge, IAnswerableChallenge
{
    public const string ChallengeName = "Shape";

    /// <summary>The keys that take part.</summary>
    protected readonly List<ZUIButton> ShapeButtons = [];

    public ShapeChallenge(AgeGateViewUi ui, Dictionary<string, object> challengeParameters) : base(ui)
    {
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, ChallengeName);
        ChangeLayers(challengeParameters);
    }

    /// <summary>
    /// The member names go into texture paths and text keys, so renaming Heart would change what
    /// Sprites/Heart and the question's key point to.
    /// </summary>
    public enum Shapes
    {
        Triangle = 0,
        Square = 1,
        Circle = 2,
        Heart = 3,
    }

    /// <summary>
    /// The values must stay 0 to 2, as Reset casts a random number to this type when its list of
    /// colours is used up.
    /// </summary>
    public enum Colours
    {
        Black = 0,
        Grey = 1,
        White = 2,
    }

    /// <summary>Such as GreyHeart.</summary>
    public string Answer { get; private set; }

    public override void EnableUI()
    {
        // Comes before SetupButtons, because FindButtons passes over keys that are not active in
        // the scene.
        SetCommonUIActive(true);
        PlaceBackground(UI);
        SetupButtons();
    }

    public override void DisableUI() => SetCommonUIActive(false);

    public override void Reset()
    {
        if (ShapeButtons is not { Count: > 0 })
        {
            return;
        }
        // Both lists hold what is still unused, so up to four keys each get a shape of their own.
        var shapes = Enum.GetValues<Shapes>().ToList();
        List<Colours> colours = [Colours.White, Colours.Grey, Colours.Black];
        var answerIndex = SharedRandom.Range(0, ShapeButtons.Count);
        var colour = colours[SharedRandom.Range(0, colours.Count)];
        var shape = shapes[SharedRandom.Range(0, shapes.Count)];
        for (var i = 0; i < ShapeButtons.Count; i++)
        {
            var name = $"{colour}{shape}";
            if (i == answerIndex)
            {
                Answer = name;
                SetLocalizedShapeQuestion(name);
            }
            ShapeButtons[i].Text.Value = name;
            if (ShapeButtons[i].TargetGraphic is ZUIImage image)
            {
                image.SetTexture(Resources.Load<Texture>($"Sprites/{shape}"));
                image.Color = ColourOf(colour);
            }
            // For a colour that was drawn after the list ran out, this removal finds nothing and
            // does no harm.
            shapes.Remove(shape);
            colours.Remove(colour);
            // With four keys, the first three use up White, Grey and Black. The fourth gets any
            // colour again but the one shape left, so its name still differs from the others.
            if (shapes.Count > 0)
            {
                // There are fewer colours than shapes.
                colour = colours.Count > 0 ? colours[SharedRandom.Range(0, colours.Count)] : (Colours)SharedRandom.Range(0, 3);
                shape = shapes[SharedRandom.Range(0, shapes.Count)];
            }
        }
    }

    public override void Attempt(string input, Action<AgeGateChallengeResponse> onResponse)
    {
        // One touch is a whole answer, so input of any length is judged, unless it is empty or no
        // question has been drawn.
        if (!string.IsNullOrEmpty(Answer) && !string.IsNullOrEmpty(input))
        {
            base.Attempt(input, onResponse);
        }
    }

    public override bool IsValidResponse(string input) => string.Equals(input, Answer, StringComparison.Ordinal);

    protected virtual void SetLocalizedShapeQuestion(string colorShape) => Title = GetText("AGEGATE_SHAPE_" + colorShape);

    /// <summary>
    /// Shape keys and number parts take turns: showing one hides the other.
    /// </summary>
    protected void SetCommonUIActive(bool isActive)
    {
        if (Alive(UI))
        {
            SetActive(UI.KeypadShapes, isActive);
            ShowNumbers(UI, !isActive);
        }
    }

    /// <summary>
    /// Appends to the list; a caller that collects anew has to clear it first.
    /// </summary>
    protected void SetupButtons() => ShapeButtons.AddRange(FindButtons(UI));

    /// <summary>Shows or hides the parts that only questions with numbers need.</summary>
    internal static void ShowNumbers(AgeGateViewUi ui, bool isShown)
    {
        SetActive(ui.ChallengePromptText, isShown);
        SetActive(ui.UserInputField, isShown);
        SetActive(ui.KeypadNumbers, isShown);
        SetActive(ui.InputLayout, isShown);
        if (Alive(ui.TopSectionBackground))
        {
            ui.TopSectionBackground.ComponentEnabled = isShown;
        }
    }

    internal static void PlaceBackground(AgeGateViewUi ui)
    {
        if (Alive(ui) && Alive(ui.Background))
        {
            // Moves only the vertical anchors, leaving 0.16 free at either end and 0.68 between.
            ui.Background.AnchorMin = new Vector2(ui.Background.AnchorMin.X, 0.16f);
            ui.Background.AnchorMax = new Vector2(ui.Background.AnchorMax.X, 0.84f);
        }
    }

    /// <summary>The keys that show now.</summary>
    internal static IEnumerable<ZUIButton> FindButtons(AgeGateViewUi ui)
        => Alive(ui) ? ui.Keypad.Buttons.Where(static button => Alive(button) && button.SceneObject.ActiveInHierarchy) : [];

    private static Color ColourOf(Colours colour) => colour switch
    {
        Colours.Black => Color.Black,
        Colours.Grey => new Color(0.6f, 0.6f, 0.6f),
        _ => Color.White,
    };
}
