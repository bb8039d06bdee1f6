/*
 * Asks for an age and, if it lies between MinAge and MaxAge, saves the matching year of birth.
 * Attempt replaces the base version entirely, so nothing is counted, no telemetry is sent and
 * there is no retry.
 */
using System;
using System.Globalization;

namespace Roded.AgeGates.Challenges;

/// <summary>Asks for the player's age and saves it; any possible age opens the gate.</summary>
public sealed class MixedAudienceChallenge(AgeGateViewUi ui) : AgeGateChallenge(ui)
{
    public const int AgeStringLength = 3;
    public const int MaxAgeStringLength = 3;

    /// <summary>
    /// Both limits start at 0, so whoever creates the challenge has to set this one, or only age 0
    /// passes.
    /// </summary>
    public int MaxAge { get; set; }

    public int MinAge { get; set; }

    public override int MaxInputLength => MaxAgeStringLength;

    public override bool EnableOkButton => true;

    public override bool EnableResetInputButton => true;

    public override bool ChallengeOnButtonPress => false;

    public override void Reset()
    {
        Title = GetText("AGEGATE_DISABLE_ADS");
        Prompt = GetText("AGEGATE_AGE");
    }

    public override void EnableUI()
    {
    }

    public override void DisableUI()
    {
    }

    public override void Attempt(string input, Action<AgeGateChallengeResponse> onResponse)
    {
        // Empty or overlong input gets no response at all.
        if (!IsValidResponse(input))
        {
            return;
        }
        // The form check looks only at length, so "abc" gets this far, fails to parse and gives
        // Fail.
        var isPossible = int.TryParse(input, NumberStyles.Any, CultureInfo.InvariantCulture, out var age) && age >= MinAge && age <= MaxAge;
        if (isPossible)
        {
            // An age of 30 entered in 2030 is saved as 2000.
            BirthYearChallenge.SaveBirthYear(AgeGate.UserInfo, DateTime.Now.Year - age);
        }
        onResponse?.Invoke(isPossible ? AgeGateChallengeResponse.Success : AgeGateChallengeResponse.Fail);
    }

    /// <summary>Whether it has the form of an age.</summary>
    public override bool IsValidResponse(string input) => input?.Length is > 0 and <= AgeStringLength;
}
