/*
 * Puts a racing pup into its movement states and checks speeds, boosts and changes of state
 * against fixed numbers. MakeRacer builds the pup from the Racer and Movement texts and prepares
 * it for a race, which needs the two assets the constructor has written. A test then sets a state
 * on the race controller, sends taps, boosts or stunts to the movement context, and lets frames
 * pass with Turns, at 60 to the second.
 */
using ZARQ.Characters;
using ZARQ.Racing;
using ZARQ.Tests.Characters;

namespace ZARQ.Tests.Racing;

/// <summary>What taps, boosts and stunts do to a pup on a track that goes straight on for ever.</summary>
public sealed class RaceMachineTests : PupTest
{
    /// <summary>
    /// An entry such as "Movement#taps" points to the component marked "as": "taps" in the Movement
    /// text, so both texts must keep the same names.
    /// </summary>
    private const string Racer = """
        { "type": "Player", "_playerDriveType": "None" },
        { "type": "CharacterAnimationController" },
        { "type": "TrackMovementContext", "m_States": ["Movement#stops", "Movement#taps", "Movement#boosts", "Movement#flies", "Movement#starts"] },
        { "type": "CharacterRaceController", "m_Player": ".", "m_RacingStats": "Racing", "m_AIDifficultyProgression": "Levels", "m_TrackMovementContext": "." }
        """;

    private const string Movement = """
        { "name": "Movement", "components": [
          { "type": "TrackMovementStopState", "as": "stops", "m_TrackMovementStateID": "STOP" }, { "type": "TrackMovementTapState", "as": "taps", "m_TrackMovementStateID": "TAP" },
          { "type": "TrackMovementBoostState", "as": "boosts", "m_TrackMovementStateID": "BOOST" }, { "type": "TrackMovementAutopilotState", "as": "flies", "m_TrackMovementStateID": "AUTOPILOT", "m_NextState": "Movement#taps" },
          { "type": "TrackMovementRaceStartState", "as": "starts", "m_TrackMovementStateID": "RACE_START", "m_NextState": "Movement#taps" }
        ] }
        """;

    public RaceMachineTests()
    {
        // The place in the list is the level: level 0 sets only the boost at the start, level 1
        // only the top speed and the cooldown.
        Write("Levels.asset.json", """{ "type": "AIDifficultyProgression", "m_AIDifficulty": [{ "m_RaceStartBoostRatio": 0.5 }, { "m_MaxPlayerSpeedRatio": 0.8, "m_ExtraBoostCoolDownTime": 1 }] }""");
        Write("Racing.asset.json", """{ "type": "CharacterRacingStats", "MeterIncreaseRate": 0.5 }""");
    }

    /// <summary>
    /// Two taps are too few to earn anything. 20 taps give 2 s, a tenth of a second each, but 60
    /// stop at 4 s instead of reaching 6.
    /// </summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(3, 0.3f)]
    [InlineData(20, 2)]
    [InlineData(60, 4)]
    public void Taps_before_the_start_are_worth_a_boost(int taps, float seconds)
    {
        var (pup, race, movement) = MakeRacer();
        race.SetTrackMovementState(eTrackMovementStateID.RACE_START);
        Tap(movement, taps);
        race.EndCurrentState();
        Assert.Equal(seconds, movement.RuntimeRacingStats.InitialBoostDuration, 3);
        Assert.Equal(seconds > 0 ? eTrackMovementStateID.BOOST : eTrackMovementStateID.TAP, race.CurrentStateID);
        // Two frames more than the boost lasts, so that it has surely ended; without a boost these
        // are just two frames of tapping.
        Turns((int)(seconds * 60) + 2, pup);
        Assert.Equal(eTrackMovementStateID.TAP, race.CurrentStateID);
    }

    [Fact]
    public void Each_tap_pulls_a_little_more_and_only_for_a_moment()
    {
        var (pup, race, movement) = MakeRacer();
        race.SetTrackMovementState(eTrackMovementStateID.TAP);
        // The first tap gives 3, the second adds 1 and the third only 0.8.
        foreach (var expected in new[] { 3, 4, 4.8f })
        {
            movement.Accelerate();
            Assert.Equal(expected, movement.CurrentAcceleration, 3);
        }
        Turns(20, pup);
        Assert.Equal(4.8f, movement.CurrentAcceleration, 3);
        // Speed grows by 2.8 a second, 2 less than the pull of 4.8, so 20 frames bring about 0.93.
        Assert.Equal(20 / 60f * 2.8f, race.CurrentVelocity, 2);
        Turns(3, pup);
        Assert.Equal(0, movement.CurrentAcceleration);
        // Ten seconds without a tap are more than enough to roll out, and the speed must stop at 0
        // instead of turning negative.
        Turns(600, pup);
        Assert.Equal(0, race.CurrentVelocity);
    }

    [Fact]
    public void After_a_boost_a_pup_rolls_down_to_its_usual_speed()
    {
        var (pup, race, movement) = MakeRacer();
        race.SetTrackMovementState(eTrackMovementStateID.TAP);
        movement.ForceVelocity(41);
        movement.Boost();
        Turns(60, pup);
        Assert.Equal(42, race.CurrentVelocity, 3);
        // Together with the 60 frames before, this makes 241, one more than a boost of 4 s takes.
        Turns(181, pup);
        Assert.Equal(eTrackMovementStateID.TAP, race.CurrentStateID);
        Turns(60, pup);
        Assert.Equal(40, race.CurrentVelocity, 0.1f);
        // The pup loses 2 a second, as the fall from 42 to 40 has shown, so it needs 300 frames
        // from 40 to 30; the other 30 are slack.
        Turns(330, pup);
        Assert.True(race.CurrentVelocity <= 30);

        movement.ForceVelocity(35);
        race.SetTrackMovementState(eTrackMovementStateID.STOP);
        Assert.Equal(20, race.CurrentVelocity);
    }

    [Fact]
    public void A_stunt_in_the_air_is_worth_a_boost_after_landing_and_a_flight_without_one_is_not()
    {
        var (pup, race, movement) = MakeRacer();
        // Both flights use the same pup and begin from TAP, so only the stunts make the
        // difference.
        foreach (var stunts in new[] { 0, 2 })
        {
            race.SetTrackMovementState(eTrackMovementStateID.TAP);
            race.SetTrackMovementState(eTrackMovementStateID.AUTOPILOT);
            Turns(320, pup);
            Assert.Equal(25, race.CurrentVelocity, 0.2f);
            for (var i = 0; i < stunts; i++)
            {
                movement.Stunt();
            }
            race.EndCurrentState();
            Assert.Equal(stunts > 0 ? eTrackMovementStateID.BOOST : eTrackMovementStateID.TAP, race.CurrentStateID);
        }
        // Two stunts earn 2 s, or 120 frames; the boost must still run after 118 and be over after
        // 122.
        Turns(118, pup);
        Assert.Equal(eTrackMovementStateID.BOOST, race.CurrentStateID);
        Turns(4, pup);
        Assert.Equal(eTrackMovementStateID.TAP, race.CurrentStateID);
    }

    [Fact]
    public void A_pause_keeps_the_speed()
    {
        var (pup, race, movement) = MakeRacer();
        race.SetTrackMovementState(eTrackMovementStateID.AUTOPILOT);
        movement.ForceVelocity(27);
        race.Pause();
        // The second pause finds a speed of 0 and must not store it over the 27 kept by the first.
        race.Pause();
        Turns(30, pup);
        Assert.Equal(0, race.CurrentVelocity);
        race.Resume();
        Assert.Equal(27, race.CurrentVelocity);
    }

    [Fact]
    public void An_opponent_rides_by_itself_as_well_as_its_level_allows()
    {
        MakeRacer();
        var (pup, race, movement) = MakeRacer(CharacterName.LIRRA, CharacterID.LirraInVehicle);
        race.PrepareForRace();
        race.SetTrackMovementState(eTrackMovementStateID.RACE_START);
        race.EndCurrentState();
        // Nobody tapped; level 0 grants half of the longest start boost, 0.5 * 4 s = 2 s.
        Assert.Equal(2, movement.RuntimeRacingStats.InitialBoostDuration);
        // Its first boost comes when it has tapped for as long as that takes to load.
        var seconds = 0f;
        Turns(121, pup);
        Assert.Equal(eTrackMovementStateID.TAP, race.CurrentStateID);
        // The limit of 20 s makes a boost that never comes fail the range below instead of looping
        // without end.
        while (race.CurrentStateID == eTrackMovementStateID.TAP && seconds < 20)
        {
            Turns(1, pup);
            seconds += 1 / 60f;
        }
        Assert.InRange(seconds, 8, 8.6f);
        Assert.Equal(30 * 0.65f, race.MaxVelocity, 3);
        race.SetAIDifficulty(1);
        // Level 1 allows 30 * 0.8 = 24. Level 2 is past the end of the list and gets the full 30
        // with a cooldown of 8.
        Assert.Equal((30 * 0.8f, 6), (race.MaxVelocity, race.BoostCooldownDuration));
        race.SetAIDifficulty(2);
        Assert.Equal((30, 8), (race.MaxVelocity, race.BoostCooldownDuration));
        race.OnRaceOver();
        Assert.Equal((0, false, 0), (race.AIDifficulty, race.IsRacingActive, race.CurrentVelocity));
    }

    private static void Tap(TrackMovementContext movement, int taps)
    {
        for (var i = 0; i < taps; i++)
        {
            movement.Accelerate();
        }
    }

    private (Character Pup, CharacterRaceController Race, TrackMovementContext Movement) MakeRacer(CharacterName name = CharacterName.DORVO, CharacterID form = CharacterID.DorvoInVehicle)
    {
        var pup = MakePup(Racer, Movement, name, form);
        var race = pup.GetComponent<CharacterRaceController>();
        race.PrepareForRace();
        return (pup, race, pup.GetComponent<TrackMovementContext>());
    }
}
