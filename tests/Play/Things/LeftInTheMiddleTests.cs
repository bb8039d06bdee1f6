using System;

namespace Play;

/// <summary>Activities that are left in the middle: their half-finished state is there when the child comes back, also after a new start of the game.</summary>
public class LeftInTheMiddleTests
{
    private const string Cancel = "Hud/Cancel/Panel/Button";
    private const string Mixer = "SmoothieMixer/Mixer";

    private static readonly Thing[] s_things =
    [
        new("102,-92", IsKept: true, RollOverCloth, static game => $"{game.Read<float>("GiantCloth", "WorldDrawController.PaintedRatio") > 0}"),
        new("112,0.4", IsKept: false, TakeBucket, static game => $"{game.StateOf("BucketSquare") == "Carried"}"),
        new("121,-76", IsKept: false, static game => FollowEdge(game, "IcingBird"), static game => game.Read<string>("IcingBird/Biscuit", "TracableObject.CurrentRatio")),
        new("126.5,-88", IsKept: false, static game => FollowEdge(game, "IcingCow"), static game => game.Read<string>("IcingCow/Biscuit", "TracableObject.CurrentRatio")),
        // The pup is still out of its vehicle, and has to get in first.
        new("122.6,-79", IsKept: false, BringStrawberry, static game => game.Read<string>(Mixer, "SmoothieMixerController.m_FirstFruitType")),
        new("123,-88", IsKept: true, PaintJug, static game => game.Read<string>("JugPile", "ObjectPaintingActivityController._objectsToPaint[0].Material._values[_RampIndex]")),
        // Nobody has said that the picture is finished.
        new("109,-75", IsKept: true, ColourPicture, static game => game.Read<string>("PaintingMiddle", "PaintingOverworldController.PaintingData.SaveDatas.Count")),
    ];

    /// <param name="From">Where the pup stands at first.</param>
    /// <param name="IsKept">Whether a new start of the game keeps the state.</param>
    /// <param name="Begin">Plays until there is something to lose.</param>
    /// <param name="Made">Describes the half-finished state.</param>
    private sealed record Thing(string From, bool IsKept, Action<Player> Begin, Func<Player, string> Made);

    [Fact]
    public void What_was_made_to_last_is_there_after_a_restart_and_all_else_begins_anew()
    {
        using var game = Player.Start("--scene", "Town", "--at", "JugPile");
        var fresh = new string[s_things.Length];
        var made = new string[s_things.Length];
        for (var i = 0; i < s_things.Length; i++)
        {
            game.BringPup(s_things[i].From);
            fresh[i] = s_things[i].Made(game);
            s_things[i].Begin(game);
            made[i] = s_things[i].Made(game);
            Assert.NotEqual(fresh[i], made[i]);
            if (i < s_things.Length - 1 && game.Sees(Cancel))
            {
                game.Tap(Cancel);
            }
        }
        game.Restart();
        for (var i = 0; i < s_things.Length; i++)
        {
            game.BringPup(s_things[i].From);
            Assert.Equal(s_things[i].IsKept ? made[i] : fresh[i], s_things[i].Made(game));
        }
        game.Quit();
    }

    [Fact]
    public void Whoever_is_asked_whether_to_stop_between_two_steps_of_a_job_finds_its_buttons_again()
    {
        using var game = Player.StartAt("DeliveryTruck");
        game.Tap("DeliveryTruck");
        game.WaitForState("DeliveryTruck", "MendsWheel", seconds: 20);
        game.Run(1);
        for (var tap = 0; tap < 4; tap++)
        {
            TownPlaying.Push(game);
            game.Run(0.25f);
        }
        game.WaitForState("DeliveryTruck", "HasWheel");
        AskWhetherToStop(game);
        game.WaitForState("DeliveryTruck", "MendsEyes");
        game.WaitToSee(Cancel);
        game.WaitToSee("TapButton(Clone)/Panel/Button");
        game.Press("Escape");
        game.WaitForState("DeliveryTruck", "Waits");
        game.WaitToSee("Hud/Pause/Panel/Button");
        // The wheel is off again.
        Assert.True(game.PlaceOf("DeliveryTruck/Truck/Wheel").Y < 0.3f, $"{game.PlaceOf("DeliveryTruck/Truck/Wheel")}");
        game.Quit();
    }

    [Fact]
    public void A_game_has_its_stars_when_it_is_the_first_thing_touched_and_after_a_pause()
    {
        using var game = Player.Start("--at", "PeaPod");
        game.WaitToSee("Hud/Pause/Panel/Button");
        // As soon as fingers are heard.
        game.Run(1.1f);
        game.Tap("PeaPod");
        game.WaitForState("PeaPod", "IsPlayed", seconds: 8);
        Assert.True(game.Sees("StarMeter(Clone)/Panel"));
        AskWhetherToStop(game);
        game.OpenGlobe();
        game.Tap("WorldMap/Screen/Close/Panel/Button");
        game.WaitToSee("Hud/Pause/Panel/Button");
        game.Run(0.5f);
        Assert.True(game.Sees("StarMeter(Clone)/Panel"));
        Assert.Equal("IsPlayed", game.StateOf("PeaPod"));
        game.Quit();
    }

    // Opens the question whether to stop, and goes on playing.
    private static void AskWhetherToStop(Player game)
    {
        game.Press("Escape");
        game.WaitForScreen("QuitPrompt");
        game.Run(0.5f);
        Assert.False(game.Sees("Hud/Pause/Panel/Button"));
        game.Tap("QuitPrompt/Screen/Panel/Play");
        game.WaitWithout("QuitPrompt");
        game.Run(0.5f);
    }

    private static void RollOverCloth(Player game)
    {
        game.Tap("@102,-83");
        game.WaitForState("JamRoller", "Carried");
        game.Run(2);
    }

    private static void BringStrawberry(Player game)
    {
        game.Tap("SmoothieMixer/StoolRed");
        game.WaitForState("StoolRed", "IsBare");
        // The camera looks ahead again.
        game.Run(2.5f);
        game.Tap(Mixer);
        game.WaitForField(Mixer, "SmoothieMixerController.m_FirstFruitType", "RED");
    }

    private static void TakeBucket(Player game)
    {
        game.Tap("BucketSquare");
        game.WaitForState("BucketSquare", "Carried");
    }

    private static void FollowEdge(Player game, string biscuit)
    {
        game.Tap(biscuit);
        game.WaitForState(biscuit, "IsTraced", seconds: 20);
        game.Run(2.5f);
        for (var dot = 1; dot < 4; dot++)
        {
            game.Drag($"{biscuit}/Biscuit/Edge/Dot{dot}", $"{biscuit}/Biscuit/Edge/Dot{dot + 1}", 0.3f);
        }
    }

    private static void PaintJug(Player game)
    {
        game.Tap("JugPile");
        game.WaitForState("JugPile", "IsPainted", seconds: 20);
        game.WaitToSee("Pea/Button");
        game.Run(0.5f);
        game.Tap("Pea/Button");
        game.Run(0.3f);
        game.Tap("JugPile/Looks/JugBack");
    }

    private static void ColourPicture(Player game)
    {
        PaintingTests.Open(game);
        PaintingTests.Paint(game, "Pea", piece: 5);
    }
}
