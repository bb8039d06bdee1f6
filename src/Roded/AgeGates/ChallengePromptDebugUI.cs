/*
 * Shows the answer in development builds only: OnCreated switches the object off elsewhere, and
 * SetDebugDisplay does nothing while it is inactive.
 */
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.AgeGates.Challenges;

namespace Roded.AgeGates;

/// <summary>Tells developers the answer.</summary>
public sealed class ChallengePromptDebugUI : SceneComponent
{
    [Authored]
    private TextGraphic _text;

    public void SetDebugDisplay(AgeGateChallenge challenge)
    {
        if (!SceneObject.ActiveInHierarchy)
        {
            return;
        }
        if (challenge is IAnswerableChallenge { Answer: var answer })
        {
            _text.Text = answer ?? "";
        }
        else
        {
            // Once switched off here, later calls return early, even for a challenge that has an
            // answer.
            SceneObject.SetActive(false);
        }
    }

    protected override void OnCreated() => SceneObject.SetActive(BuildInfo.IsDevelopmentBuild);
}
