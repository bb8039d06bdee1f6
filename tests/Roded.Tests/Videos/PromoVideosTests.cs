using System.Linq;
using Roded.PromoVideos;
using Roded.Saving;
using Roded.UserData;

namespace Roded.Tests.Videos;

public sealed class PromoVideosTests : RodedTest
{
    private const string Welcome = """{ "Name": "Welcome", "Enabled": true, "ShowOnFirstLaunch": true, "Sessions": 3 }""";
    private const string News = """{ "Name": "WhatsNew", "Enabled": true, "Sessions": 2 }""";

    /// <summary>The film at each start of the game, from the first on: a welcome, news, or none.</summary>
    [Theory]
    [InlineData("", "", "------")]
    [InlineData("", Welcome, "W-W--W")]
    [InlineData("", Welcome + "," + News, "WNWN-W")]
    [InlineData("\"WhatsNew\", \"WhatsNew\", \"Nobody\", \"Welcome\"", Welcome + "," + News, "WNWN-N")]
    [InlineData("\"WhatsNew\"", Welcome + "," + News, "-N-N-N")]
    [InlineData("", """{ "Name": "Welcome", "ShowOnFirstLaunch": true, "Sessions": 1 }, { "Name": "Somebody", "Enabled": true, "Sessions": 1 }, 7""", "------")]
    public void A_film_greets_the_player_as_often_as_it_is_told(string priority, string videos, string expected)
    {
        Write("Configs/PromoVideos.json", $$"""{ {{(priority.Length > 0 ? $"\"Priority\": [{priority}]," : "")}} "Videos": [{{videos}}] }""");
        var saves = SaveManager.Instance;
        Assert.Equal(expected, string.Concat(Enumerable.Range(1, expected.Length).Select(game =>
        {
            saves.Save("FirstLaunch", game == 1);
            UserDataManager.SaveString("SessionCounts", $"{game}");
            var service = new PromotionalVideoService();
            service.Initialize();
            Frames(2);
            return service.IsEligible() ? service.Content.FlowKey == "GO_TO_WELCOME_VIDEO" ? 'W' : 'N' : '-';
        })));
    }

    [Fact]
    public void A_film_can_be_closed_when_the_server_has_none_any_more()
    {
        Write("Configs/PromoVideos.json", $$"""{ "Videos": [{{Welcome}}] }""");
        SaveManager.Instance.Save("FirstLaunch", true);
        UserDataManager.SaveString("SessionCounts", "1");
        var service = new PromotionalVideoService();
        service.Initialize();
        Frames(2);
        service.Show();
        service.Configuration.LoadFromJsonString("""{ "Videos": [] }""");
        Assert.NotNull(service.Content);
        service.Dismiss();
        Assert.False(service.IsEligible());
    }
}
