using System;
using ZARQ.Worlds;

namespace ZARQ.Tests;

public sealed class WorldTests
{
    [Fact]
    public void A_world_is_known_by_its_exact_name()
    {
        Assert.Same(World.HARBOR_VALE, (World)"HARBOR_VALE");
        Assert.Throws<InvalidCastException>(() => (World)"harbor_vale");
        Assert.Equal("TOLBO_MOUNTAIN", World.TOLBO_MOUNTAIN);
    }
}
