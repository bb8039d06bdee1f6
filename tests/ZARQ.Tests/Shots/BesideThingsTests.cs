using Engine.Numbers;
using ZARQ.Characters;
using ZARQ.Shots;
using ZARQ.Tests.Characters;

namespace ZARQ.Tests.Shots;

/// <summary>Where a pup stands beside a thing that is shown, and how it turns to the player there.</summary>
public sealed class BesideThingsTests : MeadowTest
{
    [Fact]
    public void A_pup_does_not_stay_before_a_thing_that_is_wide_but_low()
    {
        Begin();
        // The camera looks from the south, where the pup is.
        var pup = Current.Transform.Position;
        var bench = new Bounds(pup + new Vector3(0, 0.8f, 3), new Vector3(8, 1.6f, 2));
        Assert.NotNull(PlaceBeside.Find(Current, bench, Vector3.Back));
        var house = new Bounds(pup + new Vector3(0, 3, 3), new Vector3(8, 6, 2));
        Assert.Null(PlaceBeside.Find(Current, house, Vector3.Back));
    }

    [Fact]
    public void A_pup_that_turns_to_its_work_does_not_turn_to_the_player_instead()
    {
        Begin();
        var (pup, facing) = (Current, Current.GetCharacterController<FacingTargetController>());
        var hasTurned = false;
        facing.RotateTowardTarget(pup.Transform.Position - pup.Transform.Forward, snap: false, () => hasTurned = true);
        Run(2);
        PupFace.TurnHalfToUs(pup, pup.Transform.Position + Vector3.Forward, Vector3.Back);
        RunUntil(() => hasTurned);
    }
}
