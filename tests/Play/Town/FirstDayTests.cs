using System.Numerics;

namespace Play;

/// <summary>What a new player is taught, and that nobody is caught in it.</summary>
public class FirstDayTests
{
    private const string Lesson = "FirstDay";
    private const string Wheel = "SpinningWheel(Clone)";

    // The display is 768 units high.
    private const float PixelsPerUnit = 720 / 768f;

    // Where hands tap: in the town, and on a gift.
    private static readonly string[] s_hints = ["HintHand/Hint", "Gift/Screen/Button/Help"];

    [Fact]
    public void Who_touches_only_where_the_hand_points_has_learned_to_play_within_fifteen_minutes()
    {
        using var game = Player.Start("--scene", "Town", "--lessons");
        FollowHand(game, "COMPLETED_HARBOR_VALE", 15 * 60);
        Assert.True(game.IsActive("Hud/Map/Panel") && game.IsActive("Hud/Pups/Panel"));
        game.Quit();
    }

    [Fact]
    public void Whoever_touches_something_else_gets_an_answer_and_is_shown_what_is_meant()
    {
        using var game = Player.Start("--scene", "Town", "--lessons");
        FollowHand(game, "FIND_CALLPAD", 60);
        var state = game.StateOf("SquareRocket");
        game.Tap("SquareRocket");
        Assert.NotEqual(Vector3.One, game.PlaceOf("SquareRocket", "Transform.LocalScale"));
        Assert.Equal(state, game.StateOf("SquareRocket"));
        FollowHand(game, "COLLECT_PUP_TREATS", 3 * 60);
        game.Quit();
    }

    [Fact]
    public void After_a_power_cut_the_story_goes_on_where_it_was()
    {
        using var game = Player.Start("--scene", "Town", "--lessons");
        FollowHand(game, "FIND_CALLPAD", 60);
        game.Run(5);
        game.Kill();
        game.Restart();
        game.Run(2);
        Assert.Equal("KESTAN_MISSION", StepOf(game));
        FollowHand(game, "COLLECT_PUP_TREATS", 3 * 60);
        // What isn't urgent is saved ten seconds later.
        game.Run(11);
        game.Kill();
        game.Restart();
        game.Run(2);
        Assert.Equal("COLLECT_PUP_TREATS", StepOf(game));
        game.Quit();
    }

    [Fact]
    public void Who_has_played_before_there_were_lessons_never_gets_them()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(4);
        game.Tap("@0,4");
        game.Run(4);
        game.Restart("--scene", "Town", "--lessons");
        game.Run(2);
        Assert.Equal("COMPLETED_HARBOR_VALE", StepOf(game));
        Assert.True(game.IsActive("Hud/Map/Panel"));
        game.Quit();
    }

    // Null while one is in another game, or on the way.
    private static string? StepOf(Player game) => game.Exists(Lesson) ? game.Read<string>(Lesson, "FtuxController.CurrentFTUXStep") : null;

    // A child that does what it is shown, and otherwise waits.
    private static void FollowHand(Player game, string until, float seconds)
    {
        for (var passed = 0f; StepOf(game) != until; passed += 0.5f)
        {
            if (passed > seconds)
            {
                Assert.Fail($"Nobody was shown how to get on from {StepOf(game)} at {game.PlaceOfPup()}.");
            }
            if (FindPointed(game) is { } place)
            {
                game.Tap(place);
                game.Run(1);
                passed += 1;
            }
            if (game.Exists("TowerElevator"))
            {
                // Another game, with lessons of its own.
                game.WaitForObject("HenMeadow", 60);
                game.Begin("HenMeadow", "HensCard");
                passed += game.Win("HenMeadow", 200, static () => { });
                game.WaitForObject("Town", 60);
            }
            game.Run(0.5f);
        }
    }

    private static string? FindPointed(Player game)
    {
        if (game.Exists("CharacterTray"))
        {
            // Any of the cards.
            return "458,360";
        }
        foreach (var hint in s_hints)
        {
            if (game.Exists(hint) && game.IsActive($"{hint}/Hand"))
            {
                var at = game.PlaceOf(hint);
                return $"{(int)(640 + at.X * PixelsPerUnit)},{(int)(360 + at.Y * PixelsPerUnit)}";
            }
        }
        if (game.Exists(Wheel) && game.IsActive($"{Wheel}/Panel/Hint/Way/Hand"))
        {
            return $"{Wheel}/Panel/Wheel";
        }
        return game.Exists("WorldMap") && game.IsActive("WorldMap/Stage/Camera/Hint/Hand") ? "WorldMap/Stage/Camera/Hint/Hand" : null;
    }
}
