/*
 * Checks at which finished games the rating question appears, and how the addresses of store pages
 * are cut and built. The popup test plays three sessions that share saved counts, so their order
 * matters.
 */
using System.Linq;
using Roded.Networking;
using Roded.Ratings;
using Roded.Ratings.Distribution;

namespace Roded.Tests.Ratings;

public sealed class RatingTests : RodedTest
{
    [Fact]
    public void A_grown_up_is_asked_once_a_day_of_play_and_never_after_rating()
    {
        RodedInternetReachability.Instance.InternetIsReachableCallback("true");
        Assert.Equal("6", Play(10));
        // Destroying the manager's object makes the next use of Instance start afresh, with only
        // the saved state.
        NewSession();
        Assert.Equal("2", Play(5));
        NewSession();
        RateThisAppManager.Instance.HandleRateItPressed();
        // The lifetime count outlives the sessions and goes on after rating: 10 + 5 + 3 = 18.
        Assert.Equal(("", 18), (Play(3), RateThisAppManager.Instance.GameLoopsCompletedLifetime));

        static void NewSession() => DestroyNow(RateThisAppManager.Instance.SceneObject);

        // Which of so many ends of a game brought the question.
        static string Play(int loops) => string.Join(' ', Enumerable.Range(1, loops).Where(static _ => RateThisAppManager.Instance.TriggerPopup()));
    }

    [Theory]
    [InlineData("https://a.example/page?id={0}", "https://a.example/page")]
    [InlineData("https://a.example/{0}", "https://a.example/")]
    [InlineData("?x", "?x")]
    public void The_page_of_a_store_stands_before_what_names_the_game(string url, string expected) => Assert.Equal(expected, RateThisAppConfiguration.GetBaseUri(url));

    [Fact]
    public void Parameters_follow_a_question_mark()
    {
        Assert.Equal("?id=a.b&c=d", AppDistributionPlatform.ToQueryString(new() { ["id"] = "a.b", ["c"] = "d" }));
        // Null stays null, while an empty set of parameters gives an empty text without a question
        // mark.
        Assert.Equal(("", null), (AppDistributionPlatform.ToQueryString([]), AppDistributionPlatform.ToQueryString(null)));
    }
}
