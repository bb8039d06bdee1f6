/*
 * Reports an age gate to telemetry as an opening, one event for each answer, and a close. The
 * gate's callbacks share the attempt count, the last input and the start time, so an attempt must
 * be noted before its response arrives. InstructionKey has to be set before the first callback
 * that describes the gate, or that callback throws.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using Roded.AgeGates;
using Roded.Analytics;

namespace Roded.Legal;

/// <summary>Tells how the gate before the notice is answered.</summary>
public sealed class LegalAgeGateChallengeObserver : IAgeGateChallengeObserver
{
    /// <summary>
    /// Never set back, so a challenge presented after an attempt neither logs another opening nor
    /// restarts the clock.
    /// </summary>
    private int _attemptCount;
    private string _attemptInput = "";
    private DateTime _initialChallengeTime;

    /// <summary>The key of the gate's text.</summary>
    public string InstructionKey { get; set; }

    public void OnChallengePresented(AgeGate subject)
    {
        var properties = Describe(subject);
        _attemptInput = "";
        if (_attemptCount == 0)
        {
            _initialChallengeTime = DateTime.UtcNow;
            Log("OpenMathGate", properties);
        }
    }

    public void OnChallengeAttempted(AgeGate subject, string attemptInput)
    {
        ArgumentNullException.ThrowIfNull(subject);
        _attemptInput = attemptInput;
        _attemptCount++;
    }

    public void OnChallengeResponseReceived(AgeGate subject, AgeGateChallengeResponse response)
    {
        var attempt = Describe(subject);
        // OnChallengeAttempted stores a null input without complaint; it throws only here, before
        // anything is logged.
        ArgumentNullException.ThrowIfNull(_attemptInput, "attemptInput");
        attempt["attempt_count"] = _attemptCount.ToString(CultureInfo.InvariantCulture);
        attempt["attempt_success"] = response == AgeGateChallengeResponse.Success ? "TRUE" : "FALSE";
        attempt["gate_value_input"] = _attemptInput;
        Log("AttemptMathGate", attempt);
        // Other responses log the attempt alone and leave the gate's close unreported.
        if (response is AgeGateChallengeResponse.Fail or AgeGateChallengeResponse.Success)
        {
            var end = Describe(subject);
            end["close_reason"] = response.ToString();
            // Whole seconds since the opening, cut and not rounded: 12.9 becomes 12.
            end["duration"] = ((int)(DateTime.UtcNow - _initialChallengeTime).TotalSeconds).ToString(CultureInfo.InvariantCulture);
            Log("CloseMathGate", end);
        }
    }

    private static void Log(string eventName, Dictionary<string, string> properties) => RodedTelemetry.LogEvent(eventName, properties, ignoreWhitelist: false);

    /// <summary>
    /// Builds a new table for each call, so the attempt's extra entries don't turn up in the
    /// closing event.
    /// </summary>
    private Dictionary<string, string> Describe(AgeGate subject)
    {
        ArgumentNullException.ThrowIfNull(subject);
        ArgumentNullException.ThrowIfNull(InstructionKey, "instructionKey");
        return new()
        {
            ["gate_type"] = "Eula",
            ["gate_value_shown"] = subject.Challenge?.Prompt ?? "",
            ["math_type"] = subject.ChallengeType.ToString(),
            ["text_string_id"] = InstructionKey,
        };
    }
}
