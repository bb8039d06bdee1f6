namespace Play;

public class VehicleLooksTests
{
    [Fact]
    public void A_pennant_has_the_colour_of_the_world_that_one_is_in()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(2);
        var atHome = Colour();
        game.Restart("--at", "NeckGateHome");
        game.Run(2);
        Assert.NotEqual(atHome, Colour());
        game.Quit();

        string Colour() => game.Read<string>("PennantCloth", "SkinnedRenderer.SharedMaterials[0]._values");
    }

    [Fact]
    public void The_belts_of_the_digger_run_only_while_it_drives()
    {
        using var game = Player.Start("--scene", "Town");
        game.BringPup("3,-6", "GrumoInVehicle");
        game.Run(1);
        var rests = Belt();
        game.Run(0.5f);
        Assert.Equal(rests, Belt());
        Assert.True(game.DrivesOn());
        Assert.NotEqual(rests, Belt());
        game.Quit();

        string Belt() => game.Read<string>("GrumoInVehicle/Tool", "NivkaTreadsController.m_DuplicatedMaterial._values");
    }
}
