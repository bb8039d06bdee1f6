/*
 * Taps a Ferris wheel and measures how fast its speed falls afterwards. Both tests place the same
 * written wheel and put their own second behaviour in the place of CHANGE. The first follows the
 * taps, the fast seconds and a restart; the second changes the wheel's numbers from another
 * behaviour while the wheel is at rest.
 */
using System;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>Wheels that taps keep in motion.</summary>
public sealed class SpeedingWheelTests : WorldObjectTest
{
    /// <summary>
    /// The curve is a straight line from 0 to 1, so its value equals the ratio, and a change of
    /// -0.4 per second can be read directly as a loss of 0.4.
    /// </summary>
    private const string Wheel = """
        {
          "states": [{ "name": "Runs", "do": [
            {
              "type": "FerrisWheelFixableGameplayBehaviour", "as": "wheel", "SpeedCurve": [[0, 0], [1, 1]], "SpeedCurveScaler": 1, "StartingCurveRatio": 0, "CurveRatioChangePerSecond": -0.4, "HighSpeedRequiredDuration": 2.2,
              "TimeoutProgressionData": [{ "NumTaps": 2, "DecelerationMultiplier": 0.5 }, { "NumTaps": 4, "DecelerationMultiplier": 0.5 }], "TriggerWhenMaxSpeed": { "type": "Teller", "Name": "fast" }
            },
            CHANGE
          ] }, { "name": "Rests" }]
        }
        """;

    /// <summary>
    /// A fall of 0.08 in 0.2 seconds gives 0.4. Rounding to three places removes float noise, so
    /// that the results can be compared exactly.
    /// </summary>
    private static float LossPerSecond(FerrisWheelFixableGameplayBehaviour wheel, Action<float> turn)
    {
        var before = wheel.CurrentCurveValue;
        turn(0.2f);
        return MathF.Round((before - wheel.CurrentCurveValue) / 0.2f, 3);
    }

    [Fact]
    public void The_more_taps_the_longer_it_keeps_its_speed_and_only_fast_seconds_count()
    {
        var thing = Place(Wheel.Replace("CHANGE", "\"Teller\""));
        var wheel = thing.GetBehaviour<FerrisWheelFixableGameplayBehaviour>();
        // The multipliers add up by multiplication: 0.4 after one tap, 0.2 from the second, and
        // 0.1 from the fourth.
        foreach (var loss in new[] { 0.4f, 0.2f, 0.2f, 0.1f, 0.1f })
        {
            wheel.TriggerBehavior();
            Assert.Equal(loss, LossPerSecond(wheel, Turn));
        }
        Told.Clear();
        // At the second check three seconds have passed here, more than the 2.2 required, and
        // still nothing is told, because slow time is left out.
        for (var i = 0; i < 2; i++)
        {
            Turn(0.5f);
            ExpectTold();
            Turn(2);
            wheel.TriggerBehavior();
        }
        Turn(0.5f);
        ExpectTold("fast triggered");

        thing.ForceEndCurrentState();
        thing.ForceRestartContext();
        wheel.TriggerBehavior();
        // One tap loses 0.4 again, so the restart has also set the count of taps back.
        Assert.Equal(0.4f, LossPerSecond(wheel, Turn));
    }

    [Fact]
    public void Its_next_part_can_be_made_harder()
    {
        var thing = Place(Wheel.Replace("CHANGE", """{ "type": "TimeoutProgressionChangeBehaviour", "timeoutProgressionBehaviour": "wheel", "stayInMaxTapTime": 0.3, "setCurveChangeVariables": true, "adjustCurveOnTime": true, "adjustCurveOnTrigger": true, "curveAdjustOnTime": -1, "curveAdjustOnTrigger": 0.5 }"""));
        thing.ForceEndCurrentState();
        thing.GetBehaviour<TimeoutProgressionChangeBehaviour>().TriggerBehavior();
        thing.ForceRestartContext();
        var wheel = thing.GetBehaviour<FerrisWheelFixableGameplayBehaviour>();
        for (var i = 0; i < 5; i++)
        {
            wheel.TriggerBehavior();
        }
        // Five taps of 0.5 would make 2.5, but the value stops at 1. It then falls by the full 1
        // per second, without the multipliers for many taps.
        Assert.Equal(1, wheel.CurrentCurveValue);
        Assert.Equal(1, LossPerSecond(wheel, Turn));
        wheel.TriggerBehavior();
        Turn(0.05f);
        Told.Clear();
        Turn(0.05f);
        ExpectTold();
    }
}
