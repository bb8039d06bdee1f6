using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Device;
using Engine.Objects;
using Roded.AgeGates;
using Roded.AgeGates.Challenges;
using Roded.AgeGates.Telemetry;
using Roded.Analytics;

namespace Roded.Tests.AgeGates;

public sealed class AgeGateTests : RodedTest, IEventHandler
{
    private readonly List<(string Name, Dictionary<string, string> Parameters)> _events = [];

    void IEventHandler.OnEventLogged(string name, Dictionary<string, string> parameters, bool isWhitelisted) => _events.Add((name, parameters));

    [Fact]
    public void A_request_hands_over_what_it_was_told_and_tells_one_outcome()
    {
        var heard = new List<string>();
        var gate = new AgeGateBuilder();
        gate.Failed += () => heard.Add("failed");
        gate.Succeeded += () => heard.Add("succeeded");
        gate.Cancelled += () => heard.Add("cancelled");
        gate.Closed += result => heard.Add($"closed {result}");
        var parameters = gate.CreateFlowParameters();
        gate.Closed += _ => heard.Add("late");
        Assert.Equal((16, 2, "AGEGATE_LEAVING_APP", ""), (parameters.Count, parameters["MAX_ATTEMPTS"], parameters["NOTE_MESSAGE"], parameters["TITLE_MESSAGE"]));
        ((Action<AgeGateChallengeResult>)parameters["CLOSED_ACTION"])(AgeGateChallengeResult.Failed);
        Assert.Equal(["failed", "closed Failed"], heard);

        gate.ChallengeType = AgeGateChallengeType.Multiplication;
        gate.FlowParameters["MAX_ATTEMPTS"] = 7;
        parameters = gate.CreateFlowParameters();
        Assert.Equal((AgeGateChallengeType.Multiplication, 7), (parameters["CHALLENGE_TYPE"], parameters["MAX_ATTEMPTS"]));
    }

    [Theory]
    [InlineData("\"Multiplication\"", AgeGateChallengeType.Multiplication)]
    [InlineData("3", AgeGateChallengeType.Multiplication)]
    [InlineData("\"YearDropdownGate\"", AgeGateChallengeType.Default)]
    [InlineData("\"Age\"", AgeGateChallengeType.Default)]
    [InlineData("\"DropdownChallenge\"", AgeGateChallengeType.Default)]
    [InlineData("{}", AgeGateChallengeType.Default)]
    public void A_configuration_names_only_kinds_that_can_be_asked_anywhere(string json, AgeGateChallengeType expected)
    {
        var configuration = DataAsset.Create<AgeGateConfiguration>();
        configuration.LoadFromJsonString($$"""{ "DefaultAgeGateChallengeType": {{json}} }""");
        Assert.Equal(expected, configuration.AgeGateChallengeType);
    }

    [Fact]
    public void Places_may_ask_in_their_own_way_until_a_configuration_says_otherwise()
    {
        var configuration = DataAsset.Create<AgeGateConfiguration>();
        configuration.LoadFromJsonString("""{ "DefaultAgeGateChallengeType": "Shape", "AgeGateOverrides": { "Drawer": "ExitShapeImage", "Settings": "nonsense" } }""");
        configuration.LoadFromJsonString("""{ "DefaultAgeGateChallengeType": "Shape", "MaximumAge": "many" }""");
        Assert.Equal(["ExitShapeImage", "Default", "Shape"], new[] { "Drawer", "Settings", "Elsewhere" }.Select(place => configuration.GetLocationOverride(place).ToString()));
        Assert.Equal((114, "APPLE"), (configuration.MaximumAge, configuration.ExitGateImages[0]));
        configuration.LoadFromJsonString("""{ "AgeGateOverrides": {} }""");
        Assert.Equal(AgeGateChallengeType.Default, configuration.GetLocationOverride("Drawer"));
    }

    [Fact]
    public void A_small_product_is_never_asked_twice_in_a_row()
    {
        var challenge = new MultiplicationChallenge(null);
        var answers = new HashSet<string>();
        for (var i = 0; i < 500; i++)
        {
            var previous = challenge.Answer;
            challenge.Reset();
            Assert.NotEqual(previous, challenge.Answer);
            var factors = challenge.Prompt[..^4].Split(" x ").Select(static factor => int.Parse(factor, CultureInfo.InvariantCulture)).ToArray();
            Assert.Equal(challenge.Answer, (factors[0] * factors[1]).ToString(CultureInfo.InvariantCulture));
            answers.Add(challenge.Answer);
        }
        Assert.Equal(["4", "6", "8", "12", "14", "16", "18", "20", "30", "40", "60", "70", "80", "90"], answers.OrderBy(static answer => int.Parse(answer, CultureInfo.InvariantCulture)));
    }

    [Theory]
    [InlineData(2, "Retry Fail")]
    [InlineData(1, "Fail Fail")]
    [InlineData(0, "Fail Fail")]
    [InlineData(3, "Retry Retry")]
    public void Wrong_answers_are_counted_and_half_ones_are_none(int attempts, string expected)
    {
        RodedTelemetry.AddEventHandler(this);
        var challenge = new SequenceChallenge(null, null) { MaxRetryCount = attempts };
        var responses = new List<AgeGateChallengeResponse>();
        for (var i = 0; i < 2; i++)
        {
            challenge.Attempt("12", responses.Add);
            challenge.Attempt(challenge.Answer == "1234" ? "4321" : "1234", responses.Add);
            challenge.Reset();
        }
        Assert.Equal(expected, string.Join(' ', responses));
        Assert.Equal([("AttemptGate", "1", "Failed", "Sequence"), ("AttemptGate", "2", "Failed", "Sequence")],
            _events.Select(static told => (told.Name, told.Parameters["attempts"], told.Parameters["attempt_result"], told.Parameters["gate_type"])));
    }

    [Theory]
    [InlineData(18, false, AgeGateChallengeResponse.Success)]
    [InlineData(17, false, AgeGateChallengeResponse.Retry)]
    [InlineData(115, false, AgeGateChallengeResponse.Retry)]
    [InlineData(5, true, AgeGateChallengeResponse.Success)]
    [InlineData(-1, true, AgeGateChallengeResponse.Retry)]
    public void A_year_of_birth_tells_who_may_pass(int age, bool isMixedAudience, AgeGateChallengeResponse expected)
    {
        var challenge = new BirthYearChallenge(null) { AdultAge = 18, MixedAudienceChallenge = isMixedAudience };
        var response = AgeGateChallengeResponse.None;
        challenge.Attempt((DateTime.Now.Year - age).ToString(CultureInfo.InvariantCulture), given => response = given);
        Assert.Equal(expected, response);
        Assert.Equal(isMixedAudience && age >= 0 ? DateTime.Now.Year - age : 0, AgeGate.UserInfo.BirthYear);
    }

    [Theory]
    [InlineData("", "None")]
    [InlineData("0", "Success")]
    [InlineData("114", "Success")]
    [InlineData("115", "Fail")]
    [InlineData("1000", "None")]
    public void An_age_only_has_to_be_possible(string input, string expected)
    {
        var response = AgeGateChallengeResponse.None;
        new MixedAudienceChallenge(null) { MaxAge = 114 }.Attempt(input, given => response = given);
        Assert.Equal(expected, response.ToString());
    }

    [Theory]
    [InlineData(null, "No 'AgeRange' parameter was present for the DropdownChallenge Gate.")]
    [InlineData("AgeRange", "No 'MinimumAge' parameter was present for the DropdownChallenge Gate.")]
    public void A_list_of_years_must_know_how_many(string given, string expected)
        => Assert.Equal(expected, Assert.Throws<ArgumentException>(() => new DropdownChallenge(null, given is null ? null : new() { [given] = 3 })).Message);

    [Fact]
    public void Nobody_gets_in_with_a_code_that_was_never_set()
    {
        var responses = new List<AgeGateChallengeResponse>();
        foreach (var input in new[] { "", null, "00000" })
        {
            new AccessCodeChallenge(null).Attempt(input, responses.Add);
        }
        Assert.Empty(responses);
    }

    [Fact]
    public void Events_say_what_is_known_of_a_gate()
    {
        RodedTelemetry.AddEventHandler(this);
        AgeGateTelemetry.AttemptAgeGate();
        AgeGateTelemetry.AddProperty("app_name", "Settings");
        AgeGateTelemetry.AttemptAgeGate();
        AgeGateTelemetry.OpenExitGate();
        Assert.Equal(["NotCrossPromo false Unknown", "Settings N/A Unknown", "Settings false Unknown"],
            _events.Select(static told => $"{told.Parameters["app_name"]} {told.Parameters["app_currently_installed"]} {told.Parameters["entry_point"]}"));
        _events.Clear();
        TelemetryEvents.LogResult("Menu", "Home", AgeGateChallengeType.Age, AgeGateChallengeResult.Cancelled, 1, "Town");
        TelemetryEvents.LogResult("Menu", "Home", AgeGateChallengeType.Age, AgeGateChallengeResult.Success, 1, "");
        Assert.Equal(["Town.AgeGate.Age.Closed", "Menu", "MixedGate.UnderAge", "MixedGate", "AgeGate.Age.Success", "Menu"], _events.Select(static told => told.Name));
    }

    [Fact]
    public void One_finger_counts_until_everybody_who_wanted_that_has_gone()
    {
        Input.SetOneFingerOnly(this, true);
        Input.SetOneFingerOnly(_events, true);
        Input.SetOneFingerOnly(this, false);
        Assert.False(Input.IsMultiTouchEnabled);
        Input.SetOneFingerOnly(_events, false);
        Assert.True(Input.IsMultiTouchEnabled);
    }
}
