using Roded.Saving;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What is in bloom until the day after.</summary>
public sealed class GardenTests : WorldObjectTest
{
    private const string Collection = """
        {
          "components": [{ "type": "WorldObjectData", "WorldObjectTags": ["PLANT_SPOT"] }, { "type": "PlantSpotsProgressController", "plantSpotsRequiredToTrigger": 2, "triggerOnCompleted": "full" }],
          "states": [{ "name": "Counts", "do": [{ "type": "Teller", "as": "full", "Name": "full" }] }]
        }
        """;

    private const string Pot = """
        {
          "components": [{ "type": "PlantSpotController", "as": "spot", "saveKeyUniqueID": "NAME", "collectionWOTag": "PLANT_SPOT", "finalState": "Blooms" }],
          "states": [{ "name": "Thirsts", "do": ["Teller"] }, { "name": "Blooms", "do": [{ "type": "PlantSpotCompletionBehavior", "plantSpotController": "." }, "Teller"] }]
        }
        """;

    public GardenTests() => Make<SaveManager>("Saves");

    private bool IsInBloom(string name)
    {
        var pot = Place(Pot.Replace("NAME", name));
        Turn();
        var isInBloom = pot.GetController<PlantSpotController>().HasReachedFinalStage;
        Assert.Equal(isInBloom ? "Blooms" : "Thirsts", pot.Context.CurrentMachineState.StateId);
        return isInBloom;
    }

    [Fact]
    public void A_pot_blooms_until_the_next_day_and_all_together_let_something_happen()
    {
        Place(Collection);
        Turn();
        foreach (var (name, isFull) in new[] { ("rose", false), ("tulip", true) })
        {
            var pot = Place(Pot.Replace("NAME", name));
            Turn();
            Told.Clear();
            pot.ForceEndCurrentState();
            Assert.Equal(isFull, Told.Contains("full triggered"));
        }

        Assert.True(IsInBloom("rose"));
        ValidatedTimeHelper.AddedDays = 1;
        Assert.False(IsInBloom("rose"));
        ValidatedTimeHelper.AddedDays = 0;
    }

    [Theory]
    [InlineData("yesterday?")]
    // The clock was wrong then, and has been set right.
    [InlineData("2999-12-31")]
    public void A_date_that_cannot_be_is_none(string date)
    {
        SaveManager.Instance.Save("PlantSpotProgress_lily", 1, true);
        SaveManager.Instance.Save("PlantSpotDateProgress_lily", date, true);
        Assert.False(IsInBloom("lily"));
    }
}
