using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using Roded.Flow;

namespace Roded.Tests.Flow;

public sealed class AnimatedLoadingScreenTests : RodedTest
{
    [Theory]
    [InlineData(0, 0.2f)]
    [InlineData(1, 0.5f)]
    [InlineData(2, 0.8f)]
    public void Hidden_as_soon_as_it_is_there_it_still_goes_round_as_often_as_it_must(int rounds, float seconds)
    {
        var thing = new SceneObject("Screen");
        thing.AddComponent<ClipPlayer>().Clips = [Clip("Start", 0.1f), Clip("Cycle", 0.3f), Clip("End", 0.1f)];
        var screen = thing.AddComponent<AnimatedLoadingScreen>();
        screen.MinimumLoops = rounds;
        var isHidden = false;
        screen.Show(() => screen.Hide(() => isHidden = true), null);
        Frames((int)(seconds * 100) - 2, 0.01f);
        Assert.False(isHidden);
        Frames(10, 0.01f);
        Assert.True(isHidden);
        Assert.False(screen.IsBusy || thing.ActiveSelf);
    }

    private static AnimationClip Clip(string name, float length) => new() { Name = name, Length = length };
}
