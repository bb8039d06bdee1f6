namespace Play;

/// <summary>Kestan calls the squad: up the lighthouse, into a game, and home to treats.</summary>
public class MissionTests
{
    private const string Button = "Carrier/Button";

    [Fact]
    public void Kestan_calls_tells_what_has_happened_and_throws_treats_when_it_is_done()
    {
        using var game = Player.Start("--scene", "Town");
        WaitForCall(game);
        game.Tap(Button);
        game.WaitForScreen("TowerElevator");
        // They are dressed on the way up.
        game.WaitForObject("TowerElevator/Platform/Lift/Dressed");
        game.WaitWithout("TowerElevator");
        game.WaitForObject("Pictures/Stage/HenPictures(Clone)/Wrong", seconds: 20);
        game.Begin("HenMeadow", "HensCard");
        game.Win("HenMeadow", 200, static () => { });
        game.EatAtHome();
        Assert.Equal("DORVO", game.Read<string>("Town/Characters", "CharacterService.CurrentCharacter.CharacterName"));
        // He stands by, and is at his tower again as soon as nobody sees him go.
        game.Tell("place", "DorvoInVehicle", "60,-62");
        game.WaitForField("KestanCalls/Kestan", "WorldObjectContext.CurrentMachineState.StateId", "Stands");
        Assert.InRange(game.PlaceOf("KestanCalls/Kestan").X, 1.9f, 2.1f);

        // The next time somebody else is in trouble. The treats have earned a gift, and nobody calls before it is open.
        for (var tries = 0; tries < 140 && game.Read<string>("KestanCalls", MinigamePlaying.CallState) != "DOCKED"; tries++)
        {
            game.TapIfSeen("Rewards/Gift/Screen/Button");
            game.Run(5);
        }
        game.Tap(Button);
        game.WaitForObject("Pictures/Stage/WhalePictures(Clone)/Wrong", seconds: 40);
        game.Quit();
    }

    [Fact]
    public void Who_is_in_a_hurry_touches_each_film_twice()
    {
        using var game = Player.Start("--scene", "Town");
        WaitForCall(game);
        game.Tap(Button);
        game.WaitForScreen("TowerElevator");
        game.Run(1);
        game.Tap("640,360");
        game.Run(0.5f);
        game.Tap("640,360");
        game.WaitWithout("TowerElevator");
        game.WaitForObject("Pictures/Stage/HenPictures(Clone)", seconds: 20);
        game.Run(0.5f);
        game.Tap("640,360");
        game.Run(0.5f);
        game.Tap("640,360");
        game.WaitForScreen("HenMeadow");
        // Whoever gives up there is not thanked.
        game.LeaveMinigame();
        game.WaitForField("KestanCalls", MinigamePlaying.CallState, "AWAITING_CALL", seconds: 20);
        game.Quit();
    }

    // He doesn't call anybody who sees him anyway.
    private static void WaitForCall(Player game)
    {
        game.WaitForObject("DorvoInVehicle", seconds: 20);
        game.Run(2);
        game.Tell("place", "DorvoInVehicle", "42,-10");
        game.WaitForField("KestanCalls", MinigamePlaying.CallState, "DOCKED", seconds: 220);
    }
}
