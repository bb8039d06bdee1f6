namespace Roded.AgeGates;

/// <summary>Watches how somebody deals with the questions of a gate.</summary>
public interface IAgeGateChallengeObserver
{
    void OnChallengeAttempted(AgeGate subject, string attemptInput);

    /// <summary>A question is on the screen, the first one or one after a wrong answer.</summary>
    void OnChallengePresented(AgeGate subject);

    void OnChallengeResponseReceived(AgeGate subject, AgeGateChallengeResponse response);
}
