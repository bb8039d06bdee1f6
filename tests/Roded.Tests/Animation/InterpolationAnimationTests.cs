/*
 * Checks the curves, the choice of turning direction and the whole run of InterpolationAnimation.
 * The first two tests call its calculations directly, while the last moves a real object through
 * frames, a pause and the end.
 */
using Engine.Numbers;
using Engine.Objects;
using Roded.Animation;
using Roded.Pausing;

namespace Roded.Tests.Animation;

/// <summary>Things on their way to where they should be.</summary>
public sealed class InterpolationAnimationTests : RodedTest
{
    [Theory]
    [InlineData(InterpolationEaseInOutType.Linear, 0.5f)]
    [InlineData(InterpolationEaseInOutType.Quad, 0.5f)]
    [InlineData(InterpolationEaseInOutType.Expo, 0.25f)]
    [InlineData(InterpolationEaseInOutType.Cubique, 0.125f)]
    [InlineData(InterpolationEaseInOutType.QuadEaseOut, 0.75f)]
    public void Halfway_depends_on_the_curve(InterpolationEaseInOutType type, float ratio)
        => Assert.Equal(ratio, InterpolationAnimation.GetInterpolationRatio(0, 2, 1, type), 5);

    [Theory]
    [InlineData(350, 10, -10)]
    [InlineData(10, 350, 370)]
    [InlineData(-90, 0, -90)]
    [InlineData(30, 90, 30)]
    public void It_turns_the_short_way(float angle, float to, float start) => Assert.Equal(start, InterpolationAnimation.GetUniversalAngle(angle, to), 3);

    [Fact]
    public void It_arrives_in_time_waits_in_a_pause_and_goes_when_it_is_done()
    {
        var box = new SceneObject("Box");
        var ended = 0;
        var animation = InterpolationAnimation.InterpolateObject(
            box, new Vector3(10, 0), Vector3.Zero, Vector3.One * 2, 1, InterpolationEaseInOutType.Linear, thing => ended += thing == box ? 1 : 0, canPause: true);
        animation.StartAnimation();
        Frames(5, 0.1f);
        Assert.Equal(5, box.Transform.LocalPosition.X, 2);
        PauseManager.Instance.Pause();
        Frames(20, 0.1f);
        Assert.Equal((5, 1.5f), (System.MathF.Round(box.Transform.LocalPosition.X), box.Transform.LocalScale.X));
        PauseManager.Instance.Resume();
        // 0.5 s were done before the pause, so 0.8 s more overshoot the 1 s. The box must still
        // stop exactly at 10 and the callback come once.
        Frames(8, 0.1f);
        Assert.Equal((10f, 1), (box.Transform.LocalPosition.X, ended));
        // Nothing that drove the movement may stay behind as a child of the box.
        Assert.Empty(box.Transform.Children);
    }
}
