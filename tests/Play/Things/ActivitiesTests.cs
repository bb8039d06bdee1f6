using System;

namespace Play;

/// <summary>The templates for whole activities keep what their comments promise.</summary>
public class ActivitiesTests
{
    [Fact]
    public void Who_catches_enough_peas_wins_and_who_leaves_ends_the_game()
    {
        using var game = Player.StartAt("PeaPod");
        game.Tap("PeaPod");
        game.Run(1);
        game.Tap("PeaPod");
        game.WaitForState("PeaPod", "IsPlayed", seconds: 8);
        game.WaitToSee("Go/Text");
        // Nor does one on the pod while it is counted down wake who sleeps behind it.
        Assert.Equal("Naps", game.StateOf("RadishHeap"));
        // A touch that misses a pea doesn't begin the race behind it.
        Assert.False(game.Read<bool>("RaceCrow", "WorldObjectContext.IsAllowed"));
        for (var turn = 0; turn < 60 && game.StateOf("PeaPod") == "IsPlayed"; turn++)
        {
            // The peas run about: some are out of the picture, or behind the pup.
            var pea = $"PeaPod/Pea{turn % 5 + 1}";
            if (game.StateOf(pea) == "Plays" && game.Sees(pea + "/Looks"))
            {
                game.Tap(pea + "/Looks");
            }
            game.Run(0.2f);
        }
        game.WaitForState("PeaPod", "Ends", seconds: 3);
        Assert.True(game.Read<int>("Town/Rewards", "CharacterProgressionService.TreatsUnderWay") > 0);
        game.WaitForState("PeaPod", "Waits", seconds: 8);
        Assert.Equal("Rests", game.StateOf("PeaPod/Pea1"));
        Assert.True(game.Read<bool>("RaceCrow", "WorldObjectContext.IsAllowed"));

        // Also before it has quite begun.
        var beside = game.PlaceOfPup();
        foreach (var (state, soon) in new[] { ("Begins", 9f), ("IsPlayed", 3f) })
        {
            game.Tap("PeaPod");
            game.WaitForState("PeaPod", state, seconds: 8);
            game.Tell("place", "DorvoInVehicle", "60,-120");
            game.WaitForState("PeaPod", "Waits", soon);
            game.BringPup(FormattableString.Invariant($"{beside.X},{beside.Z}"));
        }
        game.Quit();
    }

    [Fact]
    public void A_ride_carries_the_pup_along_and_sets_it_down_where_it_came()
    {
        using var game = Player.StartAt("DizzyTurtle");
        game.Tap("DizzyTurtle");
        game.WaitForState("DizzyTurtle", "Rides", seconds: 12);
        game.Run(1);
        Assert.True(game.PlaceOf("DorvoOnFoot").Y > 0.8f);
        game.WaitForState("DizzyTurtle", "Rests", seconds: 15);
        Assert.True(game.PlaceOf("DorvoOnFoot").Y < 0.2f);
        Assert.True(game.DrivesOn());
        game.Quit();
    }

    [Fact]
    public void A_touch_while_a_treat_flies_to_the_meter_is_answered_when_the_treat_is_there()
    {
        const string Flies = "CharacterProgressionService.TreatGoingToMeter";
        using var game = Player.StartAt("DizzyTurtle");
        game.Tell("set", "Town/Rewards", Flies, "true");
        game.Tap("DizzyTurtle");
        game.Run(1);
        game.Tell("set", "Town/Rewards", Flies, "false");
        game.WaitForState("DizzyTurtle", "Rides", seconds: 12);
        game.Quit();
    }

    [Fact]
    public void Taps_bring_a_job_to_its_end_and_after_a_while_it_waits_again()
    {
        using var game = Player.StartAt("HolidayCase");
        game.Tap("HolidayCase");
        game.WaitForState("HolidayCase", "IsSqueezed", seconds: 12);
        game.Run(1);
        for (var tap = 0; tap < 12 && game.StateOf("HolidayCase") == "IsSqueezed"; tap++)
        {
            game.Tap("Hud/Tap/TapButton(Clone)/Panel/Button");
            game.Run(0.4f);
        }
        Assert.True(game.Read<int>("Town/Rewards", "CharacterProgressionService.TreatsUnderWay") > 0);
        game.Run(2);
        Assert.True(game.Sees("HolidayCase/PalmTree"));
        game.WaitForState("HolidayCase", "Waits", seconds: 20);
        game.Quit();
    }
}
