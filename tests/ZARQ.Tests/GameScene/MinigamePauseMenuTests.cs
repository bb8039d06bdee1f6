using System.Collections.Generic;
using Engine.Assets;
using Engine.Screen.Controls;
using Roded.Flow;
using ZARQ.Flow;
using ZARQ.Missions;
using ZARQ.Utilities;

namespace ZARQ.Tests.GameScene;

public sealed class MinigamePauseMenuTests : GameTest
{
    private readonly List<string> _started = [];

    private void OnStarted(HeroMissionStartedGameEvent started) => _started.Add($"{started.HeroMissionData.AssetName} by {started.EntryPoint}");

    [Fact]
    public void Who_starts_over_plays_the_same_mission_again()
    {
        Write("XML/Flow/Flow.xml", """
            <flow>
              <action key="PAUSE" view="PAUSE" popup="true" /> <action key="TO_GAME" view="GAME" />
              <view key="START" name="Start" /> <view key="GAME" name="Game" /> <view key="PAUSE" name="Pause"><action key="CLOSE" /></view>
            </flow>
            """);
        Write("Start.scene.json", """{ "objects": [{ "name": "Start", "components": ["View"] }] }""");
        Write("Game.scene.json", """{ "objects": [{ "name": "Game", "components": ["ServicesHandler", { "type": "MinigameView", "m_ServiceHandler": "." }] }] }""");
        Write("Pause.scene.json", """
            {
              "objects": [{
                "name": "Pause", "components": [{ "type": "PauseMenuView", "m_PauseMenu": ".", "m_Panel": "Panel" }, { "type": "MinigamePauseMenu", "m_RestartButton": "Panel" }],
                "children": [{ "name": "Panel", "rect": {}, "components": ["Button"] }]
              }]
            }
            """);
        Write("Harbour.asset.json", """{ "type": "HeroMissionData" }""");
        FlowManager.Instance.Launch("XML/Flow", "", "START");
        Frames(10);
        FlowManager.Instance.TriggerAction("TO_GAME", new MinigameParameters(null) { HeroMissionData = Resources.Load<HeroMissionData>("Harbour") }.Table);
        Frames(10);
        FlowManager.Instance.TriggerAction("PAUSE");
        Frames(10);
        GameEventDispatcher.AddEventHandler<HeroMissionStartedGameEvent>(OnStarted);
        var restart = FlowManager.Instance.CurrentView.Transform.Find("Panel").GetComponent<Button>();
        // At first it asks whether that was meant.
        restart.OnSubmitted();
        Assert.Empty(_started);
        restart.OnSubmitted();
        GameEventDispatcher.RemoveEventHandler<HeroMissionStartedGameEvent>(OnStarted);
        Assert.Equal(["Harbour by restart_past_mission"], _started);
    }
}
