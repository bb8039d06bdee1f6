using Engine.Numbers;
using ZARQ.Minigames.YOLF;
using ZARQ.Tests.Characters;

namespace ZARQ.Tests.Minigames;

/// <summary>Hens run where the pup drives them, and always a little towards home.</summary>
public sealed class ChickenFlockTests : PupTest
{
    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(90, 0.6667f, 0.3333f)]
    [InlineData(-90, -0.6667f, 0.3333f)]
    [InlineData(30, 0.5f, 0.5f)]
    [InlineData(180, 0, 1)]
    public void A_flock_follows_the_pups_heading_but_never_runs_away_from_home(float heading, float across, float home)
    {
        var pup = MakePup("\"NavigationController\"");
        pup.Transform.Rotation = Quaternion.FromEuler(0, heading, 0);
        var flock = new ChickenFlock(pup, 0.25f, 0.6667f);
        Assert.True(flock.AddChickenToFlock(Make<ChickenBehaviour>("Hen")));
        Assert.Equal(across, flock.FlockDirection.X, 3);
        Assert.Equal(home, flock.FlockDirection.Z, 3);
    }

    [Fact]
    public void A_wall_sends_a_flock_along_itself_and_a_weaker_one_says_nothing()
    {
        var flock = new ChickenFlock(MakePup("\"NavigationController\""), 0.25f, 0.6667f);
        flock.AddChickenToFlock(Make<ChickenBehaviour>("Hen"));
        flock.SetDirectionOverride(Vector3.Right, 1);
        flock.SetDirectionOverride(Vector3.Left, 0);
        Assert.Equal(Vector3.Right, flock.FlockDirection);
        // Whoever is driven elsewhere leaves it.
        flock.UpdateFlock();
        Assert.False(flock.IsActive);
    }
}
