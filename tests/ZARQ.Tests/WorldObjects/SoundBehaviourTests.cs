/*
 * Listens to what the states of a thing play, by asking the audio manager which of its sources are
 * playing. The constructor writes short silent clips, so sounds can be told apart by name and run
 * out within a test. The tests trigger behaviours directly, by touch or by letting time pass, and
 * compare the names heard at that moment.
 */
using System.Linq;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Minigames.QELT;
using ZARQ.Tests.Ftux;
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

    /// <summary>
    /// Sorted by name, so the order of the sources does not matter. A clip that plays twice is
    /// listed twice.
    /// </summary>
    private string[] Heard => [.. _audio.SFXAudioSourceList.Where(static source => source.IsPlaying).Select(static source => source.Clip.Name).Order()];

    [Fact]
    public void Numbered_sounds_climb_while_they_follow_each_other_and_begin_anew_after_a_rest()
    {
        var thing = Place("""{ "states": [{ "name": "Only", "do": [{ "type": "PlaySFXBehaviour", "PlaySFXOnActivate": false, "RandomSFXs": ["Note_{0}"], "useSequentialIndex": true, "maxIndex": 3 }] }] }""");
        var sound = thing.GetBehaviour<PlaySFXBehaviour>();
        // The fourth sound stays at Note_3, since maxIndex is 3. The wait after each one lets the
        // clip run out, so that only the newest is heard, and is still too short to count as a
        // rest.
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
        // The loop is kept under its tag and not among the sources that Heard looks at, which is
        // why Heard can be empty while it hums.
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
                "do": [{ "type": "WorldObjectTouchableBehavior", "BehaviourToTriggerOnTouchBegan": { "type": "WorldObjectTriggerBehaviour", "BehaviorsToTrigger": [{ "type": "PlaySFXBehaviour", "RandomSFXs": ["Hum"], "TimedSFXs": [[0.1, "Late"]] }, { "type": "Teller", "Name": "a" }] } }]
              }]
            }
            """);
        // Arriving would start the sounds of a behaviour that stands in the state itself. The wait
        // of 0.15 seconds is longer than the 0.1 of the timed sound, so silence shows that the
        // inner one has not begun.
        thing.Context.OnWithinZone(null);
        Turn(0.15f);
        Assert.Empty(Heard);
        thing.Context.OnTouchBegan();
        Assert.Equal(["Hum"], Heard);
        Turn(0.15f);
        Assert.Equal(["Hum", "Late"], Heard);
        thing.Context.OnTouchBegan();
        // The inner Teller tells of its triggers only, and not of the state going on.
        ExpectTold("a triggered", "a triggered");
    }

    [Fact]
    public void Ideas_wait_for_the_end_of_the_lessons()
    {
        Write("Audio/VO/SWING.silence", "0.5");
        var resident = Place("""{ "states": [{ "name": "Only", "do": [{ "type": "ZonePlayVOBehavior", "VoiceOverToPlay": "SWING", "PlayOncePerSession": true }] }] }""").GetBehaviour<ZonePlayVOBehavior>();
        var pup = Make<Character>("Pup");
        using (new OngoingLesson())
        {
            resident.TryPlay(pup);
            Assert.Equal(0, VOController.TimesVOPlayed("SWING"));
        }
        // The try that was refused during the lesson must not use up the one time per session.
        resident.TryPlay(pup);
        Assert.Equal(1, VOController.TimesVOPlayed("SWING"));
    }

    [Fact]
    public void Cows_among_others_moo_softly_and_in_several_voices()
    {
        foreach (var name in new[] { "ZARQ_Rodeo_POMooo", "Moo_1", "Moo_2", "Moo_3" })
        {
            Write($"Audio/SFX/{name}.silence", "5");
        }
        var cow = Place("""{ "components": [{ "type": "CowObjectController", "m_TapHintTransform": "." }], "states": [{ "name": "Hides" }] }""").GetComponent<CowObjectController>();
        cow.AttractAttention();
        var alone = Assert.Single(_audio.SFXAudioSourceList, static source => source.IsPlaying).Volume;
        // The lone moo is stopped first, as it would otherwise be counted among the voices and
        // fail the check for softer ones.
        _audio.StopSFX();
        for (var i = 0; i < 20; i++)
        {
            // No time passes between the calls, so all the moos are still playing when they are
            // counted. Twenty calls give each of the three voices ample chance to come up.
            cow.AttractAttentionAmongOthers();
        }
        Assert.Equal(3, Heard.Distinct().Count());
        Assert.All(_audio.SFXAudioSourceList.Where(static source => source.IsPlaying), source => Assert.True(source.Volume < alone));
    }
}
