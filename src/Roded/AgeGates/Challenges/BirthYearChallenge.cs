/*
 * Judges a typed year of birth by the age it gives in the current year. Attempt waits for four
 * characters, then the base class counts the attempt and calls IsValidResponse. An ordinary gate
 * only compares the age with AdultAge and MaxAge, while a mixed audience gate also saves the year.
 */
using System;
using System.Globalization;
using Roded.AgeGates.Telemetry;
using Roded.Saving;

namespace Roded.AgeGates.Challenges;

/// <summary>Asks for the year of birth. For a mixed audience every possible year is right, and kept.</summary>
public sealed class BirthYearChallenge : AgeGateChallenge
{
    public const string Name = "BirthYear";
    public const int YearStringLength = 4;

    public BirthYearChallenge(AgeGateViewUi ui) : base(ui) => AgeGateTelemetry.AddProperty(AgeGateTelemetry.GateType, Name);

    public int AdultAge { get; set; } = 14;

    public int MaxAge { get; set; } = DefaultMaxAge;

    public int MinAge { get; set; } = DefaultMinAge;

    public bool MixedAudienceChallenge { get; set; }

    public override int MaxInputLength => YearStringLength;

    public override void Reset() => Title = GetText("AGEGATE_YOB");

    public override void EnableUI() => SetActive(IfAlive(UI)?.ChallengePromptText, false);

    public override void DisableUI() => SetActive(IfAlive(UI)?.ChallengePromptText, true);

    public override void Attempt(string input, Action<AgeGateChallengeResponse> onResponse)
    {
        // Shorter input is dropped without an answer, so half-typed years don't count as attempts.
        if (input?.Length == YearStringLength)
        {
            base.Attempt(input, onResponse);
        }
    }

    public override bool IsValidResponse(string input)
    {
        if (!int.TryParse(input, NumberStyles.Any, CultureInfo.InvariantCulture, out var year))
        {
            return false;
        }
        // Only the years are compared. In 2030, with AdultAge 14, 2016 gives 14 and passes, while
        // 2017 gives 13 and doesn't.
        var age = DateTime.Now.Year - year;
        if (!MixedAudienceChallenge)
        {
            return age >= AdultAge && age <= MaxAge;
        }
        if (age < MinAge || age > MaxAge)
        {
            return false;
        }
        // Judging has a side effect here: each accepted year is written to the player's data, so
        // don't call this merely to check input.
        SaveBirthYear(AgeGate.UserInfo, year);
        return true;
    }

    /// <summary>
    /// Shared with MixedAudienceChallenge, so both store the year in the same way.
    /// </summary>
    internal static void SaveBirthYear(UserInfo info, int year)
    {
        ArgumentNullException.ThrowIfNull(info);
        info.BirthYear = year;
        info.Save(SaveManager.Instance);
    }
}
