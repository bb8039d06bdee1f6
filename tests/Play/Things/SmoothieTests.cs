namespace Play;

/// <summary>A mixer with hiccups, its drinks and its puddles.</summary>
public class SmoothieTests
{
    private const string Mixer = "SmoothieMixer/Mixer";

    [Fact]
    public void Who_drives_into_a_puddle_of_juice_spins_round_and_wears_an_umbrella()
    {
        using var game = Player.Start("--scene", "Town");
        game.BringPup("132,-82");
        game.Tap(Mixer);
        game.WaitForState(Mixer, "HiccupsFirst");
        game.WaitForState("PuddleWest", "Lies");
        var puddle = game.PlaceOf("PuddleWest");
        game.Tell("place", "DorvoInVehicle", System.FormattableString.Invariant($"{puddle.X},{puddle.Z}"));
        game.WaitForField("Town/Characters", "CharacterService.CurrentCharacter.CurrentStateID", "NOT_MOVABLE");
        game.WaitToSee("Vehicle/Part");
        // The puddle is used up, and so is the joke after a while.
        game.WaitForState("PuddleWest", "IsGone");
        game.WaitWithout("Vehicle/Part", seconds: 14);
        Assert.True(game.DrivesOn());
        game.Quit();
    }

    [Fact]
    public void Two_fruits_become_a_drink_that_is_drunk_or_a_mess_with_treats_in_it()
    {
        using var game = Player.Start("--scene", "Town");
        BringFirst();
        // Each mess has treats in it, and a gift would come in between.
        game.Tell("set", "Town/Rewards", "CharacterProgressionService.ValuePerTreat", "0");
        // Which of both comes is chance.
        var (hadDrink, hadMess) = (false, false);
        for (var i = 0; i < 8 && !(hadDrink && hadMess); i++)
        {
            Bring("StoolYellow");
            game.WaitForField(Mixer, "SmoothieMixerController.m_IsMixerActive", true);
            Assert.Equal("GREEN", game.Read<string>(Mixer, "SmoothieMixerController.BlendedFruitType"));
            var isDrink = game.StateOf(Mixer) == "Serves";
            if (!isDrink)
            {
                hadMess = true;
                game.WaitToSee("JuicePuddle(Clone)");
                // The lid comes down on the pup.
                game.WaitToSee("Vehicle/Part");
            }
            game.WaitForField(Mixer, "SmoothieMixerController.m_IsMixerActive", false, seconds: 12);
            game.WaitForState(Mixer, "WaitsFirst", seconds: 12);
            // The drink stays what it is while the next one is begun.
            BringFirst();
            if (isDrink)
            {
                hadDrink = true;
                game.Tap("SmoothieMixer/Bowl");
                game.WaitForState("SmoothieMixer/Bowl", "Croaks", seconds: 12);
                // The pup is a frog for a while, and another one comes to see it.
                game.WaitForObject("FrogHat/Looks");
                game.WaitToSee("SmoothieMixer/Bowl/Frog");
                game.WaitForState("SmoothieMixer/Bowl", "IsEmpty", seconds: 12);
                Assert.False(game.Sees("FrogHat/Looks"));
            }
            Assert.True(game.DrivesOn());
            game.BringPup("133,-80");
        }
        game.Quit();

        void BringFirst()
        {
            game.BringPup("133,-80");
            Bring("StoolBlue");
            game.WaitForField(Mixer, "SmoothieMixerController.m_FirstFruitType", "BLUE");
            // The same berry waits there again.
            game.WaitForState("StoolBlue", "Offers");
            // One has seen how it falls in.
            game.Run(2.5f);
        }

        void Bring(string stool)
        {
            game.Tap("SmoothieMixer/" + stool);
            game.WaitForState(stool, "IsBare");
            // The camera looks ahead again.
            game.Run(2.5f);
            game.Tap(Mixer);
        }
    }
}
