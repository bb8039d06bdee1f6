using System.Collections;
using System.Collections.Generic;
using System.Threading;
using Engine;
using Engine.Device;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Debugging;
using ZARQ.Tests.WorldObjects;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.Debugging;

public sealed class DebugToolTests : WorldObjectTest
{
    [Theory]
    [InlineData(true, "Open")]
    [InlineData(false, "Shut")]
    public void Keys_change_the_state_of_a_thing_for_developers_only(bool isDevelopment, string expected)
    {
        BuildInfo.IsDevelopmentBuild = isDevelopment;
        try
        {
            var lid = Place("""
                {
                  "states": [{ "name": "Shut" }, { "name": "Open" }],
                  "components": [{ "type": "KeyPressStateChange", "m_WorldObject": ".", "m_KeyToStates": [{ "m_KeyCode": "Space", "m_State": "Open" }] }]
                }
                """);
            Input.SetKey(Key.Space, true);
            Frames(1);
            Assert.Equal(expected, lid.Context.CurrentState.StateId);
        }
        finally
        {
            BuildInfo.IsDevelopmentBuild = false;
        }
    }

    [Fact]
    public void A_time_that_was_taken_up_again_counts_both_spans()
    {
        SimulationTimeDisplay.StartRecording();
        Thread.Sleep(20);
        SimulationTimeDisplay.StopRecording(printToConsole: false, titleMsg: null);
        var first = SimulationTimeDisplay.SimulationTime;
        SimulationTimeDisplay.ResumeRecording();
        Thread.Sleep(20);
        SimulationTimeDisplay.StopRecording(printToConsole: true, titleMsg: "");
        Assert.InRange(SimulationTimeDisplay.SimulationTime, first + 19, float.MaxValue);
        Assert.Matches(@"^\[Simulation Time Display\] Recorded time: [\d.]+ms. For:  \.$", Assert.Single(Complaints));
    }

    [Fact]
    public void What_is_missing_is_called_so()
    {
        var said = new List<string>();
        void Hear(LogType type, string tag, string text) => said.Add($"{type} {text}");
        EngineLog.Default.Heard += Hear;
        var gone = new SceneObject("Gone");
        DestroyNow(gone);
        DebugUtilities.LogNullValue(null, "Target");
        DebugUtilities.LogNullValue(gone, "Part");
        DebugUtilities.LogNullValue(3, "Pups");
        EngineLog.Default.Heard -= Hear;
        Assert.Equal(["Log Target: null", "Log Part: null", "Log Pups: 3"], said);
    }

    [Fact]
    public void A_saved_file_can_be_read()
    {
        BinaryUtility.WriteBinary("Farm.dat", new Hashtable { ["Cows"] = 2, ["Barn"] = new Hashtable { ["IsOpen"] = true }, ["Weights"] = new List<float> { 1.5f, 2 } });
        var inspector = DataAsset.Create<BinaryInspector>();
        Assert.Empty(inspector.Read());
        inspector.Filename = "Farm.dat";
        Assert.Equal(["Barn:", "    IsOpen: True", "Cows: 2", "Weights: 2", "    [0]: 1.5", "    [1]: 2"], inspector.Read());
    }

    [Fact]
    public void What_stands_on_a_path_triggers_where_it_stands()
    {
        var flag = Place("""
            {
              "states": [{ "name": "Waits", "do": [{ "type": "BezierRatioTriggerBehaviour", "as": "passes" }] }],
              "children": [
                { "name": "Way", "components": [{ "type": "BezierPath", "points": [[0, 0, 0], [3, 0, 0], [6, 0, 0], [9, 0, 0]] }] },
                { "name": "Flag", "components": [{ "type": "BezierPathPlacementHelper", "_bezierPath": "Way", "_bezierPathRatio": 0.5, "_ratioTriggerBehaviour": "passes" }] }
              ]
            }
            """);
        Assert.Equal(4.5f, flag.Transform.Find("Flag").Position.X, 0.1f);
        Assert.Equal(0.5f, flag.GetComponentInChildren<BezierRatioTriggerBehaviour>(includeInactive: true).RatioToTrigger);
    }
}
