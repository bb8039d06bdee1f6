using Engine;
using Engine.Device;
using Engine.Numbers;
using Roded.Flow;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.UI;

namespace Play;

/// <summary>The great moment of a full meter, broken off, and when there is nothing left to win.</summary>
[Collection(TownInside.Collection)]
public sealed class GiftMomentsTests : TownInside
{
    private static CharacterProgressionService Rewards => Locator.Get<CharacterProgressionService>();

    private static bool IsCarouselThere => Locator.Get<WorldObjectService>().GetLockedItem("gift-carousel")?.LockedItems[0].IsLocked == false;

    [Theory]
    [InlineData(0.3f, 0)]
    [InlineData(4f, 0)]
    [InlineData(4f, 0.4f)]
    [InlineData(4f, 2.6f)]
    public void What_was_won_is_there_the_next_day_wherever_the_game_was_closed(float beforeTap, float afterTap)
    {
        Start();
        Assert.False(IsCarouselThere);
        Rewards.UnlockNextPrize();
        Run(beforeTap);
        if (afterTap > 0)
        {
            Tap();
            Run(afterTap);
        }
        App.End();
        Start();
        Assert.True(IsCarouselThere);
        Assert.Equal(0, Rewards.CurrentTreatCount());
        Assert.False(ItemProgressionService.PayoffInProgress(true));
        Assert.True(Locator.Get<TouchNavigationService>().IsNavigationEnabled);
    }

    [Fact]
    public void The_back_key_asks_nothing_behind_a_gift_that_fills_the_picture()
    {
        Start();
        Rewards.UnlockNextPrize();
        Run(4);
        Tap();
        while (ItemProgressionService.PayoffInProgress())
        {
            FlowManager.Instance.BackButtonReleasedAction()();
            Run(0.3f);
            Assert.Equal("GAME_SCENE", FlowManager.Instance.CurrentView.Key);
        }
        Run(2);
        Assert.True(IsCarouselThere);
        FlowManager.Instance.BackButtonReleasedAction()();
        Run(1);
        Assert.Equal("QUIT_PROMPT", FlowManager.Instance.CurrentView.Key);
    }

    [Fact]
    public void When_all_gifts_are_open_a_full_meter_is_a_feast_for_the_pup()
    {
        Start();
        CharacterProgressionService.UnlockAllItems();
        Rewards.RefreshLinearProgression();
        Rewards.UnlockNextPrize();
        Run(6);
        Assert.Equal("TREAT_REWARD", FlowManager.Instance.CurrentView.Key);
        Assert.False(Locator.Get<UIService>().GetUIHandler(eUIHandlerType.TREAT_COUNTER).IsShowing);
        for (var bite = 0; bite < 4; bite++)
        {
            Tap();
            Run(1.6f);
        }
        Run(6);
        Assert.Equal("GAME_SCENE", FlowManager.Instance.CurrentView.Key);
        Assert.True(Locator.Get<UIService>().GetUIHandler(eUIHandlerType.TREAT_COUNTER).IsShowing);
        Assert.Equal((0, 30), (Rewards.CurrentTreatCount(), Rewards.GetTreatNumberToNextUnlock()));
        var start = Pup.Transform.Position;
        Drive(start + new Vector3(3, 0, 0), 3);
        Assert.True((Pup.Transform.Position - start).Length > 1);
    }

    private void Tap()
    {
        Input.AddFinger(0, TouchPhase.Began, new Vector2(640, 360));
        Run(0.08f);
        Input.AddFinger(0, TouchPhase.Ended, new Vector2(640, 360));
        Run(0.04f);
    }
}
