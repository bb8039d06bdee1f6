namespace Play;

/// <summary>Down three lanes, with everybody whom one bumps into.</summary>
public class SledgeRowTests
{
    private const string Track = "SledgeRow/Track";
    private const string Sledge = "SledgeRow/Track/Row/Sledge";

    // Ground of each lane in the picture, a little ahead of the sledge.
    private static readonly string[] s_lanes = ["480,330", "640,330", "800,330"];

    [Fact]
    public void Who_changes_lanes_by_taps_collects_company_and_arrives_in_one_heap_with_it()
    {
        using var game = Player.StartAt("SledgeRow");
        game.Tap("SledgeRow");
        game.WaitForState("SledgeRow", "Slides", seconds: 20);
        // As soon as fingers are heard.
        game.Run(2);
        foreach (var (tap, lane) in new[] { (0, "LEFT_PATH"), (2, "RIGHT_PATH"), (2, "RIGHT_PATH"), (1, "CENTER_PATH") })
        {
            game.Tap(s_lanes[tap]);
            game.Run(0.3f);
            Assert.Equal(lane, game.Read<string>(Track, "WorldObjectDynamicTrackController.CurrentPathID"));
            Assert.InRange(game.PlaceOf(Sledge).X - game.PlaceOf(Track).X, (tap - 1) * 2.2f - 0.1f, (tap - 1) * 2.2f + 0.1f);
        }
        for (var taps = 0; game.StateOf(Track) == "GameplayState"; taps++)
        {
            Assert.True(taps < 60, "a minute is enough");
            game.Tap(s_lanes[taps % 3]);
            game.Run(1.5f);
        }
        var (guests, treats) = (game.Read<int>(Track + "/Row", "RideCompany.Count"), game.Read<int>("ActivityTreats(Clone)", "MinigameTreatCounterUIHandler.CurrentScore"));
        Assert.True(guests > 2 && treats > 30, $"{guests} guests and {treats} treats");
        game.WaitForState(Track, "LiesInHeap");
        game.Run(1);
        Assert.Equal(guests, game.Read<int>(Track + "/Row", "RideCompany.Count"));
        game.WaitForState("SledgeRow", "Waits", seconds: 15);
        Assert.True(game.DrivesOn());
        game.Quit();
    }

    [Fact]
    public void Who_leaves_at_any_moment_is_back_at_the_hut_and_slides_again()
    {
        using var game = Player.StartAt("SledgeRow");
        // As soon as one can, in the middle of a change of lanes, while a piece loads, and with the end in sight.
        foreach (var after in new[] { 1.3f, 2, 4.1f, 4.2f, 49 })
        {
            game.Tap("SledgeRow");
            game.WaitForState("SledgeRow", "Slides", seconds: 20);
            game.Run(after);
            game.Tap(s_lanes[0]);
            game.Press("Escape");
            game.WaitForState("SledgeRow", "Waits", seconds: 10);
            game.Run(1);
            Assert.Equal("IdleState", game.StateOf(Track));
            Assert.Equal(0, game.Read<int>(Track, "CullingGroupSpawningBehaviour.SpawnedObjects.Count"));
            Assert.Equal(0, game.Read<int>(Track + "/Row", "RideCompany.Count"));
            Assert.True(game.DrivesOn(), $"left after {after} s");
        }
        game.Quit();
    }
}
