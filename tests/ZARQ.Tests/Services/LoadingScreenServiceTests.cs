using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Flow;
using Roded.Touches;
using ZARQ.GameScene;
using ZARQ.Services.Core;

namespace ZARQ.Tests.Services;

/// <summary>Each screen takes ten frames to come and ten to go.</summary>
public sealed class LoadingScreenServiceTests : GameTest
{
    private readonly LoadingScreenService _service = new();
    private readonly List<string> _log = [];

    public LoadingScreenServiceTests()
    {
        foreach (var key in new[] { LoadingScreenService.BONE_SWIPE_LOADING_SCREEN, LoadingScreenService.WAVE_SWIPE_LOADING_SCREEN })
        {
            Write($"{key}.template.json", """{ "components": ["SlowScreen"] }""");
        }
        _service.Initialize();
        Frames(3);
    }

    private static string[] Up => [.. Scenes.FindComponents<SlowScreen>().Where(static screen => screen.IsShowingOrShown).Select(static screen => screen.SceneObject.Name)];

    [Fact]
    public void The_last_wish_wins_and_what_was_to_be_done_is_done()
    {
        _service.ShowLoadingScreen(onShown: () => _log.Add("shown"));
        _service.HideLoadingScreen(() => _log.Add("hidden"));
        Assert.Empty(_log);
        Frames(25);
        Assert.Equal(["shown", "hidden"], _log);

        _service.ShowLoadingScreen();
        Frames(15);
        _service.HideLoadingScreen(() => _log.Add("hidden again"));
        Frames(3);
        _service.ShowLoadingScreen(onShown: () => _log.Add("back"));
        Frames(30);
        Assert.Equal(["shown", "hidden", "hidden again", "back"], _log);
        Assert.Equal(["BoneSwipeLoadingScreen(Clone)"], Up);
    }

    [Fact]
    public void Whoever_waits_goes_on_though_somebody_else_wants_another_screen_and_touches_come_back()
    {
        var touches = new SceneObject("Touches").AddComponent<TouchManager>();
        _service.PrepareLoadingScreen(LoadingScreenService.WAVE_SWIPE_LOADING_SCREEN, () => _log.Add("prepared"));
        _service.ShowLoadingScreen(onShown: () => _log.Add("shown"));
        Assert.False(touches.IsHandlingTouches);
        _service.ShowLoadingScreen(onShown: () => _log.Add("shown too"));
        Frames(30);
        Assert.Equal(["prepared", "shown", "shown too"], _log);
        Assert.False(touches.IsHandlingTouches);
        // It goes because another one is made ready, and nobody wants to see that.
        _service.PrepareLoadingScreen(LoadingScreenService.WAVE_SWIPE_LOADING_SCREEN);
        Frames(30);
        Assert.Empty(Up);
        Assert.True(touches.IsHandlingTouches);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_screen_taken_back_before_it_returned_only_comes_for_who_waits_behind_it(bool isAwaited)
    {
        _service.ShowLoadingScreen();
        Frames(15);
        _service.HideLoadingScreen();
        Frames(3);
        _service.ShowLoadingScreen(onShown: isAwaited ? () => _log.Add("shown") : null);
        _service.HideLoadingScreen(() => _log.Add("hidden"));
        Frames(12);
        Assert.Equal(isAwaited ? ["BoneSwipeLoadingScreen(Clone)"] : [], Up);
        Frames(30);
        Assert.Equal(isAwaited ? ["hidden", "shown"] : ["hidden"], _log);
        Assert.Empty(Up);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    [InlineData(15)]
    [InlineData(20)]
    public void Another_screen_takes_the_place_of_the_one_that_is_there(int frames)
    {
        _service.ShowLoadingScreen();
        Frames(Math.Min(frames, 15));
        if (frames > 15)
        {
            _service.HideLoadingScreen();
            Frames(frames - 15);
        }
        _service.ShowLoadingScreen(LoadingScreenService.WAVE_SWIPE_LOADING_SCREEN, () => _log.Add("shown"));
        Frames(40);
        Assert.Equal(["WaveSwipeLoadingScreen(Clone)"], Up);
        Assert.Equal(["shown"], _log);
        _service.HideLoadingScreen();
        Frames(15);
        Assert.Empty(Up);
        Assert.Equal("BoneSwipeLoadingScreen(Clone)", Assert.Single(Scenes.FindComponents<SlowScreen>(true)).SceneObject.Name);
    }

    [Fact]
    public void A_screen_that_is_to_come_comes_also_when_another_is_prepared_meanwhile()
    {
        _service.ShowLoadingScreen(LoadingScreenService.WAVE_SWIPE_LOADING_SCREEN, () => _log.Add("shown"));
        _service.PrepareLoadingScreen(onPrepared: () => _log.Add("prepared"));
        Frames(20);
        Assert.Equal(["prepared", "shown"], _log);
        Assert.Single(Up);
    }

    [Fact]
    public void The_way_behind_it_is_gone_also_when_another_screen_is_just_opening()
    {
        Write("XML/Flow/Flow.xml", """
            <flow><action key="ASK" view="Question" popup="true" /><action key="GO" view="Town" /><view key="Home" name="Home" /><view key="Question" name="Question" /><view key="Town" name="Town" /></flow>
            """);
        foreach (var name in new[] { "Home", "Question", "Town" })
        {
            Write($"{name}.scene.json", $$"""{ "objects": [{ "name": "{{name}}", "components": ["SlowView"] }] }""");
        }
        var flow = FlowManager.Instance;
        flow.Launch("XML/Flow", "", "Home");
        Frames(20);
        _service.ShowLoadingScreen(onShown: () => _log.Add("shown"), flowAction: "GO");
        Frames(5);
        flow.TriggerAction("ASK");
        Frames(50);
        Assert.Equal("Town", flow.CurrentView.Key);
        Assert.Equal(["shown"], _log);
    }

    public sealed class SlowView : View
    {
        private int _frames = -1;

        protected override void StartOpeningSequence() => _frames = 10;

        protected internal override void OnFrame()
        {
            if (_frames-- == 0)
            {
                OnViewOpened();
            }
        }
    }

    public sealed class SlowScreen : AnimationLoadingScreen
    {
        private int _frames = -1;
        private Action _end;

        protected override void OnShown() => (_frames, _end) = (10, base.OnShown);

        protected override void OnHidden() => (_frames, _end) = (10, base.OnHidden);

        protected internal override void OnFrame()
        {
            if (_frames-- == 0)
            {
                _end();
            }
        }
    }
}
