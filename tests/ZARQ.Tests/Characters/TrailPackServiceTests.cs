using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.Tests.Characters;

public sealed class TrailPackServiceTests : GameTest
{
    [Theory]
    // A tie counts.
    [InlineData(0, 5, 0, true)]
    [InlineData(0, 5.1f, 0, false)]
    [InlineData(1, 5.1f, 0, true)]
    [InlineData(3, 0, 9, true)]
    public void Bikers_know_whether_they_are_at_the_nearest_point(int current, float x, float z, bool isNearest)
    {
        var riders = NewRiders();
        riders.CurrentPointIndex = current;
        Assert.Equal(isNearest, riders.IsCurrentPointClosestToPosition(new Vector3(x, 0, z)));
    }

    [Fact]
    public void They_never_lose_their_way()
    {
        var riders = NewRiders();
        riders.CurrentPointIndex = -3;
        Assert.Equal(0, riders.CurrentPointIndex);
        riders.CurrentPointIndex = 99;
        Assert.Equal(3, riders.CurrentPointIndex);
        Assert.True(riders.IsAnyPointWithinThresholdOfPosition(new Vector3(9, 0, 1), 1.5f, out var nearest));
        Assert.Equal(1, nearest);
        Assert.False(riders.IsAnyPointWithinThresholdOfPosition(new Vector3(5, 0, 5), 7, out _));
    }

    private TrailPackService NewRiders()
    {
        Write("Riders.template.json", """
            {
              "components": [{ "type": "TrailPackService", "m_PathPoints": ["A", "B", "C", "D"], "m_SpawnPointIndices": [2] }],
              "children": [{ "name": "A" }, { "name": "B", "at": [10, 0, 0] }, { "name": "C", "at": [10, 0, 10] }, { "name": "D", "at": [0, 0, 10] }]
            }
            """);
        return Instantiate(Engine.Assets.Resources.Load<SceneObject>("Riders")!).GetComponent<TrailPackService>();
    }
}
