using System.Linq;
using Roded.Saving;
using ZARQ.WorldObjects;
using static ZARQ.Utilities.RegressionGameEvent;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What grows and falls back.</summary>
public sealed class RegressableActivityTests : WorldObjectTest
{
    private const string Key = "plot" + RegressableActivityController.RegressionDataKey;

    private const string Plot = """
        {
          "id": "plot",
          "components": [
            "SceneInstanceID", { "type": "WorldObjectSaveLoadController", "Location": "None" },
            {
              "type": "RegressableActivityController", "loadState": "Loads", "idleState": "Idle", "visualTypes": [{ "VisualType": "Pumpkin" }],
              "stages": [{ "InitializeState": "Init0", "HealthyState": "Healthy0", "RegressedState": "Thirsty0" }, { "InitializeState": "Init1", "HealthyState": "Healthy1", "RegressedState": "Thirsty1", "OtherRegressedState": "Eaten1" }]
            }
          ],
          "states": [
            { "name": "Loads", "do": ["Teller"] }, { "name": "Idle", "do": ["Teller"] }, { "name": "Grows", "do": ["Teller"] },
            { "name": "Init0", "do": ["Teller"] }, { "name": "Healthy0", "do": ["Teller"] }, { "name": "Thirsty0", "do": ["Teller"] },
            { "name": "Init1", "do": ["Teller"] }, { "name": "Healthy1", "do": ["Teller"] }, { "name": "Thirsty1", "do": ["Teller"] }, { "name": "Eaten1", "do": ["Teller"] }
          ]
        }
        """;

    public RegressableActivityTests() => Make<SaveManager>("Saves");

    [Theory]
    [InlineData(null, "Idle", "Grows")]
    [InlineData("Pumpkin,0,0", "Init0", "Healthy0")]
    [InlineData("Pumpkin,0,1", "Init0", "Thirsty0")]
    [InlineData("Pumpkin,1,2", "Init1", "Eaten1")]
    // Nobody wrote these.
    [InlineData("Pumpkin,7,0", "Idle", "Grows")]
    [InlineData("Pumpkin,much", "Idle", "Grows")]
    public void It_goes_on_where_it_was(string saved, string first, string then)
    {
        var plot = PlaceSaved(saved);
        Send(plot, new RegressionData { LoadGame = true });
        Assert.Equal(first, StateOf(plot));
        plot.ForceEndCurrentState();
        Assert.Equal(then, StateOf(plot));
    }

    [Theory]
    [InlineData("Pumpkin,0,1", eRegressionType.Evovled, "Pumpkin,1,0")]
    // The last stage stays the last.
    [InlineData("Pumpkin,1,2", eRegressionType.Evovled, "Pumpkin,1,0")]
    [InlineData("Pumpkin,1,0", eRegressionType.HealthyToRegressed, "Pumpkin,1,1")]
    [InlineData("Pumpkin,1,0", eRegressionType.HealthyToOtherRegressed, "Pumpkin,1,2")]
    [InlineData("Pumpkin,1,2", eRegressionType.OtherRegressedToRegressed, "Pumpkin,1,1")]
    [InlineData("Pumpkin,1,1", eRegressionType.ToHealthy, "Pumpkin,1,0")]
    [InlineData("Pumpkin,1,1", eRegressionType.Regressed, "Pumpkin,0,1")]
    [InlineData("Pumpkin,0,1", eRegressionType.Regressed, "Pumpkin,-1,1")]
    public void Each_change_is_kept(string before, eRegressionType change, string after)
    {
        var plot = PlaceSaved(before);
        Send(plot, new RegressionData { LoadGame = true });
        Send(plot, new RegressionData { SaveRegressionState = true, RegressionType = change });
        Assert.Equal(after, SaveManager.Instance.Load(Key, ""));
    }

    [Fact]
    public void An_empty_plot_forgets_what_grew_there()
    {
        var plot = PlaceSaved("Pumpkin,1,0");
        Send(plot, new RegressionData { LoadGame = true });
        plot.Context.SetState(plot.SceneObject.GetComponentsInChildren<WorldObjectState>().First(static state => state.StateId == "Idle"));
        Send(plot, new RegressionData { SaveRegressionState = true });
        Assert.Equal("None,-1,-1", SaveManager.Instance.Load(Key, ""));
    }

    private static string StateOf(WorldObject plot) => plot.Context.CurrentMachineState.StateId;

    private static void Send(WorldObject plot, RegressionData data)
    {
        data.WorldObject = plot;
        SendEvent(data);
    }

    private WorldObject PlaceSaved(string saved)
    {
        SaveManager.Instance.Save(Key, saved ?? "", true);
        var plot = Place(Plot);
        Turn();
        return plot;
    }
}
