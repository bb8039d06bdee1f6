/*
 * Asks for an access code on the number keys, taking the right answer from the living
 * AccessCodeAgeGate each time it is reset.
 */
namespace Roded.AgeGates.Challenges;

/// <summary>Lets in who knows the code of the <see cref="AccessCodeAgeGate"/>.</summary>
public sealed class AccessCodeChallenge(AgeGateViewUi ui) : WrittenAnswerChallenge(ui)
{
    public const string Name = "AccessCode";

    public int Length { get; set; } = 5;

    public override void Reset()
    {
        // Without a living gate the answer is null.
        Answer = IfAlive(AccessCodeAgeGate.Instance)?.AccessCode;
        AttemptsCount = 1;
        // With 0 the first wrong answer closes the gate: in AgeGateChallenge.Attempt, 1 < 0 is
        // false, which gives Fail.
        MaxRetryCount = 0;
        Prompt = "";
        Title = AgeGateUtilities.GetLocalizedText("AGEGATE_ACCESS_CODE", "Please Enter Access Code");
    }

    public override void EnableUI() => ShowNumbers(true);

    public override void DisableUI() => ShowNumbers(false);

    private void ShowNumbers(bool isShown)
    {
        if (Alive(UI))
        {
            SetActive(UI.UserInputField, isShown);
            SetActive(UI.KeypadNumbers, isShown);
            SetActive(UI.InputLayout, isShown);
            // Shapes and numbers are never both switched on here.
            SetActive(UI.KeypadShapes, !isShown);
        }
    }
}
