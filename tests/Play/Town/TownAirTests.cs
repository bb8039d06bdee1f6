using Engine.Numbers;
using Roded.Audio;
using ZARQ.Characters;

namespace Play;

/// <summary>The air of each place: birds in the streets, the sea at the beach.</summary>
[Collection(Collection)]
public sealed class TownAirTests : TownInside
{
    [Fact]
    public void It_is_that_of_the_place_also_after_a_gift_has_taken_the_pup_there()
    {
        Start();
        var loops = AudioManager.Instance!.LoopingSFXs;
        Assert.Contains("SANDBOX_LOOP_AMBIENCE", loops.Keys);

        // As the meter does while it celebrates.
        AudioManager.Instance.PauseAllLoopingSFX();
        Pup.GetCharacterController<NavigationController>().Agent.Warp(new Vector3(114, 0, -5));
        Run(4);
        AudioManager.Instance.ResumeAllLoopingSFX();
        Run(2);
        Assert.Contains("BEACH_LOOP_AMBIENCE", loops.Keys);
        Assert.DoesNotContain("SANDBOX_LOOP_AMBIENCE", loops.Keys);
    }
}
