using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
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
