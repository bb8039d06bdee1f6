using System.Linq;
using Engine.Assets;
using Engine.Numbers;
using ZARQ.Minigames;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What rides and herds stand on.</summary>
public sealed class RideTests : WorldObjectTest
{
    /// <summary>Wherever a pup looks, it drives north.</summary>
    [Theory]
    [InlineData(1, 0, 0.6667f, 0.3333f)]
    [InlineData(-1, 0, -0.6667f, 0.3333f)]
    [InlineData(0.3f, 0.95f, 0.3f, 0.7f)]
    [InlineData(0, -1, 0, 1)]
    public void A_herd_runs_north_and_only_so_far_aside(float x, float z, float aside, float ahead)
        => Assert.True(Vector3.Distance(new Vector3(aside, 0, ahead), SteerGroup.Clamp(new Vector3(x, 0, z), 0.6667f)) < 0.001f);

    [Fact]
    public void Whoever_sits_on_a_roundabout_is_spun_for_two_seconds()
    {
        var thing = Place("""{ "states": [{ "name": "Waits" }, { "name": "Spins", "type": "MerryGoRoundCharacterSpinState" }, { "name": "Done" }] }""");
        thing.ForceEndCurrentState();
        Turn(1.9f);
        Assert.Equal("Spins", thing.Context.CurrentMachineState.StateId);
        Turn(0.2f);
        Assert.Equal("Done", thing.Context.CurrentMachineState.StateId);
    }

    [Fact]
    public void A_slope_stops_warning_however_often_it_is_told()
    {
        var thing = Place("""{ "components": ["IceSlopeWrongWayController"], "states": [{ "name": "WARNS" }, { "name": "DISABLED", "do": "Teller" }] }""");
        thing.GetController<IceSlopeWrongWayController>().DisableWrongWayVO();
        thing.GetController<IceSlopeWrongWayController>().DisableWrongWayVO();
        Assert.Equal("DISABLED", thing.Context.CurrentMachineState.StateId);
        // It has begun once.
        Assert.Single(Told);
    }

    [Fact]
    public void What_is_picked_up_sounds_higher_each_time_until_nothing_more_comes()
    {
        Write("Way.asset.json", """{ "type": "DynamicPathMinigameSettings", "m_SFXCollectible": ["Low", "Middle", "High"] }""");
        var settings = Resources.Load<DynamicPathMinigameSettings>("Way");
        Assert.Equal(["Low", "Middle", "High", "High", "High"], Enumerable.Range(0, 5).Select(_ => settings.TakeCollectibleSFX()));
        settings.BeginCollectibleSFX();
        Assert.Equal("Low", settings.TakeCollectibleSFX());
    }
}
