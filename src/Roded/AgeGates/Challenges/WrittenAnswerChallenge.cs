using System;

namespace Roded.AgeGates.Challenges;

/// <summary>Is answered key by key, and judged when as many are there as the answer has.</summary>
public abstract class WrittenAnswerChallenge(AgeGateViewUi ui) : AgeGateChallenge(ui), IAnswerableChallenge
{
    public string Answer { get; protected set; }

    public override void EnableUI()
    {
    }

    public override void DisableUI()
    {
    }

    public override void Attempt(string input, Action<AgeGateChallengeResponse> onResponse)
    {
        if (!string.IsNullOrEmpty(Answer) && input?.Length == Answer.Length)
        {
            base.Attempt(input, onResponse);
        }
    }

    public override bool IsValidResponse(string input) => string.Equals(input, Answer, StringComparison.Ordinal);
}
