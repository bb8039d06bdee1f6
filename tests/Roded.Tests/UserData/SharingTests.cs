using Roded.Saving;
using Roded.UserData;

namespace Roded.Tests.UserData;

/// <summary>A yes to one thing is a yes to that one thing, to that one server, until it is taken back.</summary>
public sealed class SharingTests : RodedTest
{
    private const string Ours = "https://houndsquad.example/";

    public SharingTests()
    {
        SaveManager.PrewarmInstance();
        foreach (var what in (SharedData[])[SharedData.Progress, SharedData.Events, SharedData.Crashes, SharedData.Settings])
        {
            Sharing.SetServer(what, Ours + what);
        }
    }

    [Theory]
    [InlineData(SharedData.Progress)]
    [InlineData(SharedData.Events)]
    [InlineData(SharedData.Crashes)]
    public void Who_agrees_to_one_thing_agrees_to_nothing_else_and_to_nobody_else(SharedData what)
    {
        Assert.Equal(SharedData.Nothing, Sharing.Allowed);
        Sharing.Agree(what);
        // With an agreement to events, requests for configurations may describe the player.
        Assert.Equal((what, what == SharedData.Events), (Sharing.Allowed, Sharing.IsAllowed(SharedData.Settings)));
        Sharing.SetServer(SharedData.Settings, "https://other.example/");
        Assert.False(Sharing.IsAllowed(SharedData.Settings));
        Sharing.SetServer(what, "https://other.example/");
        Assert.Equal((SharedData.Nothing, false), (Sharing.Allowed, Sharing.IsAgreedTo(what)));
        Sharing.SetServer(what, Ours);
        Assert.Equal(what, Sharing.Allowed);
    }

    [Theory]
    [InlineData(SharedData.Progress)]
    [InlineData(SharedData.Events)]
    [InlineData(SharedData.Crashes)]
    public void What_was_agreed_to_can_be_taken_back_while_its_server_is_away(SharedData what)
    {
        Sharing.Agree(what);
        Sharing.SetServer(what, "");
        Assert.Equal((what, true, SharedData.Nothing), (Sharing.Named & what, Sharing.IsAgreedTo(what), Sharing.Allowed));
        Sharing.Refuse(what);
        Assert.False(Sharing.IsAgreedTo(what));
        Sharing.Agree(what);
        Assert.True(Sharing.IsAgreedTo(what));
        Sharing.Refuse(what);

        Sharing.SetServer(what, Ours);
        Assert.Equal((SharedData.Nothing, what), (Sharing.Allowed, Sharing.Refused & what));
        Assert.Equal(what == SharedData.Progress, Sharing.IsToBeDeleted(what));
    }
}
