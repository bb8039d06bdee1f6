using System.Numerics;

namespace Play;

/// <summary>What takes a vehicle along: any pup may come, and gets off drivable, wherever it is taken away.</summary>
public class RidesTests
{
    private static readonly string[] s_pups = ["DorvoInVehicle", "TambloInVehicle", "LirraInVehicle", "GrumoInVehicle", "PelkoInVehicle", "BrindoInVehicle", "NivkaInVehicle"];

    /// <summary>Each with a place before it.</summary>
    public static TheoryData<string, string> Rides => new()
    {
        { "SoapEast", "6,-62.5" },
        { "SockTunnel", "-8,-88" },
        { "LadybirdSeesaw", "-9,-70" },
    };

    [Theory, MemberData(nameof(Rides))]
    public void Every_pup_is_carried_along_and_drives_on(string ride, string before)
    {
        foreach (var pup in s_pups)
        {
            // Nobody from before stands in the way.
            using var game = Player.Start("--scene", "Town");
            game.BringPup(before, pup);
            game.Tap(ride);
            WaitUntil(game, isTaken: true);
            WaitUntil(game, isTaken: false);
            Assert.InRange(game.PlaceOfPup().Y, -0.5f, 0.5f);
            Assert.True(game.DrivesOn(-Vector3.UnitX), pup);
            game.Quit();
        }
    }

    [Theory, MemberData(nameof(Rides))]
    public void Who_is_fetched_away_at_any_moment_drives_on_and_may_come_again(string ride, string before)
    {
        using var game = Player.Start("--scene", "Town");
        foreach (var moment in new[] { 0.1f, 0.8f, 1.9f, 3.2f })
        {
            game.BringPup(before);
            game.Tap(ride);
            WaitUntil(game, isTaken: true);
            game.Run(moment);
            // So far that the playground itself goes.
            game.Tell("place", "anyway", "DorvoInVehicle", "60,112");
            game.Run(3);
            Assert.InRange(game.PlaceOfPup().Y, -0.5f, 0.5f);
            Assert.True(game.DrivesOn(), $"after {moment} s");
        }
        game.Quit();
    }

    [Fact]
    public void One_soap_sends_the_pup_through_hoops_and_a_sock_onto_a_seesaw()
    {
        using var game = Player.Start("--scene", "Town");
        game.BringPup("-21,-62");
        game.Tap("SoapHoops");
        game.WaitForState("RollHoops", "Roll");
        game.WaitForState("SockTunnel/Hat", "Works");
        // The comb tips over with the hippo, and there the pup gets off.
        game.WaitForObject("LadybirdSeesaw/Hippo", seconds: 15);
        game.WaitWithout("LadybirdSeesaw/Hippo");
        Assert.True(game.DrivesOn(-Vector3.UnitX));
        // From the other end it is a ladybird, and the pup flies up to the clouds.
        game.BringPup("2,-69.5");
        game.Tap("LadybirdSeesaw");
        game.WaitForObject("LadybirdSeesaw/Cloud");
        game.Run(1.4f);
        Assert.True(game.PlaceOfPup().Y > 8);
        game.WaitWithout("LadybirdSeesaw/Ladybird");
        Assert.True(game.DrivesOn(-Vector3.UnitX));
        game.Quit();
    }

    // One machine may hand it to the next.
    private static void WaitUntil(Player game, bool isTaken)
    {
        for (var turn = 0; IsTaken() != isTaken; turn++)
        {
            Assert.True(turn < 60, isTaken ? "The pup isn't taken along." : "The pup doesn't come free.");
            game.Run(0.25f);
        }

        bool IsTaken() => game.Read<string>("Town/Characters", "CharacterService.CurrentCharacter.CurrentStateID") is "MOVE_BY_OTHER" or "BOOST";
    }
}
