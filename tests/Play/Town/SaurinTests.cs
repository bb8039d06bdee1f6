using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Worlds;

namespace Play;

/// <summary>The pup that was born in the valley, and the arms behind the hatch of its car.</summary>
[Collection(Collection)]
public sealed class SaurinTests : TownInside
{
    [Fact]
    public void Each_arm_comes_out_when_it_is_needed_also_on_its_way_in_and_goes_in_again()
    {
        Start();
        Assert.True(TravelTo(Location.Saurvale_Hub));
        Run(1);
        Assert.True(Locator.Get<CharacterService>().TrySwapCharacter(new CharacterSwapData { CharacterName = CharacterName.DINO_SAURIN }));
        Run(3);
        var arms = Pup.GetCharacterController<SaurinArmController>();
        foreach (var arm in new[] { SaurinArmController.ArmType.Shooting, SaurinArmController.ArmType.Strength, SaurinArmController.ArmType.ObstacleDodge, SaurinArmController.ArmType.Fishing, SaurinArmController.ArmType.Catapult })
        {
            var (isOut, isIn) = (false, false);
            arms.LaunchArm(arm, () => isOut = true, loadArm: true);
            Run(2);
            Assert.True(isOut && arms.IsArmDeployed(arm), $"{arm} stays in.");
            isOut = false;
            arms.RetractArm(arm, null);
            Run(0.1f);
            arms.LaunchArm(arm, () => isOut = true, loadArm: true);
            Run(2);
            Assert.True(isOut && arms.IsArmDeployed(arm), $"{arm} goes in although it is needed again.");
            arms.RetractArm(arm, () => isIn = true);
            Run(1);
            Assert.True(isIn && !arms.IsArmDeployed(arm), $"{arm} stays out.");
        }
    }
}
