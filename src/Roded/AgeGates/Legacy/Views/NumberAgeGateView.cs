/*
 * Adds a keypad and labels to the scene object before the base class makes the gate. The classes
 * below name the kind of challenge, and two of them also pass a number from the scene on to it in
 * ConfigureChallenge.
 */
using Engine.Screen.Letters;
using Roded.AgeGates.Challenges;
using Roded.UI.Components;

namespace Roded.AgeGates.Legacy.Views;

/// <summary>Is answered with number keys.</summary>
public abstract class NumberAgeGateView : AgeGateView
{
    public WorldText CodeText;

    public WorldText InputText;

    public UIButton[] NumberPadButtons = [];

    protected override void OnCreated()
    {
        // The keypad must be there when the gate is made, as that looks for it.
        SceneObject.AddComponent<LegacyAgeGateKeypad>().Buttons = NumberPadButtons;
        // Only the prompt and the input get a label; writes to the title and the detailed message
        // are dropped.
        var labels = SceneObject.AddComponent<LegacyAgeGateLabels>();
        (labels.ChallengePromptText, labels.UserInputText) = (CodeText, InputText);
        base.OnCreated();
    }
}

public class BirthYearAgeGateView : NumberAgeGateView
{
    public override AgeGateChallengeType GetChallengeType() => AgeGateChallengeType.BirthYear;
}

public sealed class MultiplicationAgeGateView : NumberAgeGateView
{
    public override AgeGateChallengeType GetChallengeType() => AgeGateChallengeType.Multiplication;
}

public sealed class SequenceAgeGateView : NumberAgeGateView
{
    public int InputLength = 4;

    public override AgeGateChallengeType GetChallengeType() => AgeGateChallengeType.Sequence;

    protected override void ConfigureChallenge()
    {
        // The length counts from the next Reset: with 4, four digits are drawn.
        if (AgeGate.Challenge is SequenceChallenge challenge)
        {
            challenge.Length = InputLength;
        }
    }
}

public sealed class YearsAgeOldGateView : NumberAgeGateView
{
    public int MinimumAge = 13;

    public override AgeGateChallengeType GetChallengeType() => AgeGateChallengeType.Age;

    protected override void ConfigureChallenge()
    {
        // The Age type is expected to give a BirthYearChallenge or a subclass; with anything else
        // MinimumAge goes unused.
        if (AgeGate.Challenge is BirthYearChallenge challenge)
        {
            challenge.MinAge = MinimumAge;
        }
    }
}
