using System.Linq;
using Roded.Audio;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What the states of a thing let it sound like.</summary>
public sealed class SoundBehaviourTests : WorldObjectTest
{
    private readonly AudioManager _audio;

    public SoundBehaviourTests()
    {
        _audio = AudioManager.Instance;
        foreach (var name in new[] { "Note_1", "Note_2", "Note_3", "Late", "Hum" })
        {
            Write($"Audio/SFX/{name}.silence", "0.2");
        }
        Frames(1);
    }

    private string[] Heard => [.. _audio.SFXAudioSourceList.Where(static source => source.IsPlaying).Select(static source => source.Clip.Name).Order()];

    [Fact]
    public void Numbered_sounds_climb_while_they_follow_each_other_and_begin_anew_after_a_rest()
    {
        var thing = Place("""{ "states": [{ "name": "Only", "do": [{ "type": "PlaySFXBehaviour", "PlaySFXOnActivate": false, "RandomSFXs": ["Note_{0}"], "useSequentialIndex": true, "maxIndex": 3 }] }] }""");
        var sound = thing.GetBehaviour<PlaySFXBehaviour>();
        foreach (var expected in new[] { "Note_1", "Note_2", "Note_3", "Note_3" })
        {
            sound.TriggerBehavior();
            Assert.Equal([expected], Heard);
            Frames(20);
            Turn(0.3f);
        }
        Turn(2);
        sound.TriggerBehavior();
        Assert.Equal(["Note_1"], Heard);
    }

    [Fact]
    public void A_sound_waits_for_its_moment_and_a_loop_ends_with_its_state()
    {
        var thing = Place("""
            {
              "states": [
                { "name": "Sounds", "do": [{ "type": "PlaySFXBehaviour", "TimedSFXs": [{ "SFXName": "Late", "TriggerTime": 0.5 }], "LoopSFX": true, "SFXTag": "Humming", "SFXLoop": "Hum" }] },
                { "name": "Still", "do": [{ "type": "PlaySFXBehaviour", "RandomSFXs": [] }] }
              ]
            }
            """);
        Assert.Contains("Humming", _audio.LoopingSFXs.Keys);
        Turn(0.4f);
        Assert.Empty(Heard);
        Turn(0.2f);
        Assert.Equal(["Late"], Heard);
        thing.ForceEndCurrentState();
        Assert.Empty(_audio.LoopingSFXs);
        // What has nothing to wait for costs no turns.
        Assert.False(thing.NeedsUpdate);
    }

    [Fact]
    public void What_is_written_inside_another_acts_only_when_it_is_triggered_and_then_each_time()
    {
        var thing = Place("""
            {
              "states": [{
                "name": "Only",
                "do": [{ "type": "WorldObjectTouchableBehavior", "BehaviourToTriggerOnTouchBegan": { "type": "WorldObjectTriggerBehaviour", "BehaviorsToTrigger": [{ "type": "PlaySFXBehaviour", "RandomSFXs": ["Hum"] }, { "type": "Teller", "Name": "a" }] } }]
              }]
            }
            """);
        Assert.Empty(Heard);
        thing.Context.OnWithinZone(null);
        thing.Context.OnTouchBegan();
        Assert.Equal(["Hum"], Heard);
        thing.Context.OnTouchBegan();
        ExpectTold("a triggered", "a triggered");
    }
}
