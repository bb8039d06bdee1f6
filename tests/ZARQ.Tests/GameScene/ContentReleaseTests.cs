using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Saving;
using ZARQ.GameScene;

namespace ZARQ.Tests.GameScene;

/// <summary>The film of something new comes by itself, but never too often.</summary>
public sealed class ContentReleaseTests : GameTest
{
    /// <summary>One letter for each minute of play, games parted by a blank: F for the film. Two times in each minute somebody opens the map.</summary>
    [Theory]
    [InlineData("", "---------F- ----------- -----------")]
    [InlineData("\"EnableContentRelease\": false", "-----------")]
    [InlineData("\"ShowAfterTimePlayedInSeconds\": 120, \"ShowMaxTimes\": 3", "-F--- -F--- -F--- -----")]
    [InlineData("\"ShowAfterTimePlayedInSeconds\": 60, \"ShowMaxTimes\": 9, \"ShowMaxPerSession\": 2", "FF--- FF---")]
    [InlineData("\"ShowAfterTimePlayedInSeconds\": 60, \"ShowMaxTimes\": 9, \"ShowSessionCooldown\": 2", "F-- --- --- F--")]
    public void It_comes_after_a_while_and_as_often_as_it_may(string configuration, string expected)
    {
        Write("Configs/ContentReleaseConfiguration.json", $$"""{ {{configuration}} }""");
        var games = expected.Split(' ');
        var shown = new List<string>();
        for (var game = 0; game < games.Length; game++)
        {
            SaveManager.Instance.Save("CURRENT_SESSION_SAVE_KEY", game + 1, false);
            var component = Make<ContentReleaseViewComponent>();
            component.OnViewOpened();
            shown.Add(string.Concat(games[game].Select(_ =>
            {
                var minute = "-";
                for (var half = 0; half < 2; half++)
                {
                    Frames(301, 0.1f);
                    minute = component.CanShowContentRelease ? "F" : minute;
                }
                return minute;
            })));
            // The next game begins at nothing.
            SaveManager.Instance.Save(ContentReleaseViewComponent.CONTENT_RELEASE_TIME_ELAPSED, 0f, false);
            DestroyNow(component.SceneObject);
        }
        Assert.Equal(expected, string.Join(' ', shown));
    }

    [Fact]
    public void Play_time_goes_on_from_one_scene_to_the_next()
    {
        Write("Configs/ContentReleaseConfiguration.json", """{ "ShowAfterTimePlayedInSeconds": 100 }""");
        var town = Make<ContentReleaseViewComponent>();
        town.OnViewOpened();
        Frames(700, 0.1f);
        town.CloseView(null);
        DestroyNow(town.SceneObject);
        var again = Make<ContentReleaseViewComponent>();
        again.OnViewOpened();
        Assert.False(again.CanShowContentRelease);
        Frames(320, 0.1f);
        Assert.True(again.CanShowContentRelease);
    }

    [Theory]
    [InlineData("DinoWaterfall", eContentType.DINO_WATERFALL)]
    [InlineData("AquenneCoral", eContentType.AQUENNE_CORAL)]
    [InlineData("Nobody", eContentType.NONE)]
    [InlineData("7", eContentType.NONE)]
    [InlineData("", eContentType.NONE)]
    public void What_is_new_is_known_by_its_name(string name, eContentType expected)
    {
        Assert.Equal(expected, ContentReleaseData.TypeOf(name));
        Assert.Equal(eContentType.NONE, DataAsset.Create<ContentReleaseData>().GetActiveContentData(expected).ContentType);
    }
}
