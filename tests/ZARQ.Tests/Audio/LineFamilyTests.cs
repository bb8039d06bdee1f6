using System.Collections.Generic;
using Roded.Audio.Voiceovers;
using Roded.Audio.Voiceovers.Assets;
using ZARQ.Tests.Characters;

namespace ZARQ.Tests.Audio;

/// <summary>Who says what, and how often.</summary>
public sealed class LineFamilyTests : MeadowTest
{
    private readonly List<string> _heard = [];

    public LineFamilyTests()
    {
        foreach (var clip in (string[])["HILL_A", "HILL_B", "POND_A", "POND_DORVO", "POND_LIRRA", "GATE_A_DORVO", "GATE_A_LIRRA", "HOP", "TURN_HINT", "TURN_HINT_ALT", "ROLL_CALL_A", "ROLL_CALL_B"])
        {
            Write($"Audio/VO/{clip}.silence", "0.2");
        }
        Begin();
        VoiceoverManager.VoiceoverStarted += line =>
        {
            if (line.IsHeard)
            {
                _heard.Add(line.Resource is RandomVoiceover random ? random.Current.ResourceName : line.Resource.ResourceName);
            }
        };
    }

    private string[] Say(string name, int times, float apart = 1)
    {
        _heard.Clear();
        for (var i = 0; i < times; i++)
        {
            VOController.PlayVoiceOver(name);
            Run((int)(apart * 60));
        }
        return [.. _heard];
    }

    [Fact]
    public void The_pup_at_work_says_its_own_line_first()
    {
        Assert.Equal(["POND_DORVO", "POND_A"], Say("POND_RANDOM", 4));
        // One that all pups can say, by its own key and in a family.
        Assert.Equal(["GATE_A_DORVO"], Say("GATE_A", 1));
        Assert.Equal([], Say("GATE_RANDOM", 1));
    }

    [Fact]
    public void Nobody_says_the_same_twice_in_a_minute()
    {
        Assert.Equal(["HILL_A", "HILL_B"], [.. new SortedSet<string>(Say("HILL_RANDOM", 5))]);
        Assert.Equal(2, _heard.Count);
        Assert.Equal(["HOP"], Say("HOP", 5));
        Assert.Equal(["TURN_HINT", "TURN_HINT_ALT"], [.. new SortedSet<string>(Say("TURN_HINT", 5))]);
        Assert.Equal(2, _heard.Count);
        Run(60 * 60);
        Assert.Single(Say("HILL_RANDOM", 1));
        Assert.Single(Say("HOP", 1));
    }

    [Fact]
    public void Who_has_nothing_new_to_say_cuts_nobody_off()
    {
        Say("HILL_RANDOM", 2);
        Say("TURN_HINT", 1, apart: 0.05f);
        Assert.Empty(Say("HILL_RANDOM", 1, apart: 0.05f));
        Assert.True(VOController.IsPlaying);
    }

    [Fact]
    public void Who_has_just_been_greeted_is_not_greeted_again()
    {
        Assert.Single(Say("ROLL_CALL_RANDOM", 1));
        Assert.Empty(Say("ROLL_CALL_RANDOM_WITH_DISABLE", 1));
        Assert.Single(Say("ROLL_CALL_RANDOM", 1));
    }
}
