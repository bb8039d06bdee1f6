using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Audio.Voiceovers;
using Roded.Flow;
using ZARQ.Services;

namespace ZARQ.Tests.GameScene;

/// <summary>A beach and a farm, each with a gull that tells what becomes of it.</summary>
public sealed class GameSceneViewTests : GameTest
{
    private static readonly List<string> s_told = [];

    public GameSceneViewTests()
    {
        s_told.Clear();
        Write("XML/Flow/Flow.xml", """
            <flow>
              <action key="PAUSE" view="PAUSE" popup="true" /> <action key="TO_FARM" view="FARM" />
              <view key="BEACH" name="Beach" /> <view key="FARM" name="Farm" /> <view key="PAUSE" name="Pause"><action key="CLOSE" /></view>
            </flow>
            """);
        foreach (var place in new[] { "Beach", "Farm" })
        {
            Write($"{place}.scene.json", $$"""
                { "objects": [{ "name": "{{place}}", "components": [
                  { "type": "ServicesHandler", "m_SerializedServices": ["Gull"] }, { "type": "GameSceneView", "m_ServiceHandler": "." }],
                  "children": [{ "name": "Gull", "components": ["Gull"] }] }] }
                """);
        }
        Write("Pause.scene.json", """{ "objects": [{ "name": "Pause", "components": ["View"] }] }""");
        FlowManager.Instance.Launch("XML/Flow", "", "BEACH");
        Frames(10);
    }

    public sealed class Gull : SerializedService
    {
        private string _place;

        public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Radar;

        public override void Initialize() => s_told.Add($"{_place = SceneObject.Scene.Name} comes");

        public override void Dispose() => s_told.Add($"{_place} goes");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_scene_has_its_own_services_however_it_is_left(bool isCovered)
    {
        if (isCovered)
        {
            Assert.True(FlowManager.Instance.TriggerAction("PAUSE"));
            Frames(10);
        }
        Assert.True(FlowManager.Instance.TriggerAction("TO_FARM"));
        Frames(10);
        Assert.Equal(["Beach comes", "Beach goes", "Farm comes"], s_told.Order());
        Assert.Equal("Farm", Locator.Get<Gull>()?.SceneObject.Scene.Name);
        Assert.Equal("Farm", Scenes.Active.Name);
    }

    [Fact]
    public void What_is_said_in_a_scene_ends_with_it()
    {
        Write("Audio/VO/WAVES.silence", "5");
        Write("Audio/VO/GULLS.silence", "5");
        VOController.PlayVoiceOver("WAVES");
        VOController.PlayVoiceOver("GULLS");
        Frames(5);
        Assert.True(VoiceoverManager.Instance.IsPlaying);
        Assert.True(FlowManager.Instance.TriggerAction("TO_FARM"));
        Frames(20);
        Assert.False(VoiceoverManager.Instance.IsPlaying);
    }
}
