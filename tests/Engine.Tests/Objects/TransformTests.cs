using Engine.Numbers;
using Engine.Objects;

namespace Engine.Tests.Objects;

public sealed class TransformTests : EngineTest
{
    [Fact]
    public void Places_are_right_when_asked_and_stay_when_moved_between_parents()
    {
        var parent = new SceneObject("Parent").Transform;
        var child = new SceneObject("Child", parent).Transform;
        parent.LocalPosition = new(10, 0, 0);
        parent.LocalEuler = new(0, 90, 0);
        parent.LocalScale = new(2, 2, 2);
        child.LocalPosition = new(0, 0, 1);
        Assert.True(new Vector3(12, 0, 0) == child.Position);

        parent.LocalPosition = new(20, 0, 0);
        Assert.True(new Vector3(22, 0, 0) == child.Position);

        child.SetParent(null);
        Assert.True(new Vector3(22, 0, 0) == child.Position);
        Assert.True(new Vector3(2, 2, 2) == child.LocalScale);
        Assert.True(new Vector3(1, 0, 0) == child.Forward);

        child.SetParent(parent);
        Assert.True(new Vector3(0, 0, 1) == child.LocalPosition);
        Assert.Equal(0, child.LocalEuler.Y, 3);
        child.Position = new(20, 4, 0);
        Assert.True(new Vector3(0, 2, 0) == child.LocalPosition);

        // One that is only just growing.
        child.SetParent(null);
        parent.LocalScale = Vector3.One * 1e-42f;
        child.SetParent(parent);
        Assert.True(float.IsFinite(child.LocalScale.X));
    }

    [Fact]
    public void An_object_cannot_go_below_itself()
    {
        var parent = new SceneObject("Parent").Transform;
        var child = new SceneObject("Child", parent).Transform;
        parent.SetParent(child);
        Assert.Null(parent.Parent);
        Assert.Single(Complaints);
    }
}
