using System;
using System.Linq;

namespace Play;

/// <summary>Steps that the tests of all minigames share.</summary>
internal static class MinigamePlaying
{
    public const string CallState = "CallToActionContext.CurrentMachineState.StateId";

    public const string CallButton = "Carrier/Button";

    private const string State = "MinigameContext.CurrentMachineState.StateId";

    /// <summary>Watches the film and presses the button on the card, as soon as there is one.</summary>
    public static void Begin(this Player game, string scene, string card)
    {
        game.WaitForScreen(scene);
        game.WaitForField($"{scene}/Game", State, "READY_CHECK", seconds: 20);
        game.WaitToSee($"{card}/Panel/Grows/Play", seconds: 20);
        for (var tries = 0; tries < 3 && game.Read<string>($"{scene}/Game", State) != "GAMEPLAY"; tries++)
        {
            // The first touch may only bring the button.
            game.Tap($"{card}/Panel/Grows/Play");
            game.Run(1);
        }
        game.WaitForField($"{scene}/Game", State, "GAMEPLAY");
    }

    /// <summary>Answers Kestan's call: up the lighthouse and into the mission. Each film is touched twice to end it.</summary>
    public static void AnswerKestan(this Player game, string pictures, string scene)
    {
        game.Tap(CallButton);
        game.WaitForScreen("TowerElevator");
        game.Run(1);
        game.Tap("640,360");
        game.Run(0.5f);
        game.Tap("640,360");
        game.WaitWithout("TowerElevator");
        game.WaitForObject($"Pictures/Stage/{pictures}(Clone)", seconds: 20);
        game.Run(0.5f);
        game.Tap("640,360");
        game.Run(0.5f);
        game.Tap("640,360");
        game.WaitForScreen(scene);
    }

    /// <summary>Leaves a minigame into which random touches have led: the back key begins it, pauses it, and leaves it. On the title page that key would only ask whether to stop.</summary>
    public static void LeaveMinigame(this Player game)
    {
        // Behind the loading screen there is a town without a pup, on the way there and back.
        for (var tries = 0; tries < 60 && !IsPlayed() && !game.IsActive("LandingPage"); tries++)
        {
            if (!game.IsActive("Town"))
            {
                game.Press("Escape");
            }
            game.Run(1.5f);
        }

        bool IsPlayed() => game.IsActive("Town") && game.Read<string>("Town/Characters", "CharacterService.CurrentCharacter") != "none";
    }

    /// <summary>Plays in steps until it is won, and tells how many seconds that took.</summary>
    public static int Win(this Player game, string scene, int most, Action step)
    {
        var start = 0;
        for (; game.Read<string>($"{scene}/Game", State) == "GAMEPLAY"; start++)
        {
            if (start >= most)
            {
                Assert.Fail($"{scene} doesn't end. In the picture:\n{string.Join('\n', game.See().Take(30))}");
            }
            step();
            game.Run(1);
        }
        return start;
    }

    /// <summary>Touches a moving thing, unless it is out of the picture or behind a button.</summary>
    public static bool TapIfSeen(this Player game, string what)
    {
        if (!game.Exists(what) || !game.Sees(what))
        {
            return false;
        }
        try
        {
            game.Tap(what);
            game.Run(0.5f);
            if (game.Sees("MinigamePause/Panel/Continue"))
            {
                // The thing has just run behind the button.
                game.Tap("MinigamePause/Panel/Continue");
                game.Run(0.5f);
            }
            return true;
        }
        catch (PlayException) when (!game.HasEnded)
        {
            return false;
        }
    }

    /// <summary>Kestan waits at home, with treats.</summary>
    public static void EatAtHome(this Player game)
    {
        game.WaitForObject("Town", seconds: 40);
        game.WaitForField("KestanCalls", CallState, "MISSION_PAYOFF", seconds: 20);
        game.WaitForField("KestanCalls", CallState, "AWAITING_CALL", seconds: 20);
        Assert.True(game.Read<int>("Town/Rewards", "CharacterProgressionService.TreatsUnderWay") > 0);
        game.WaitToSee("Hud/Pause/Panel/Button");
    }
}
