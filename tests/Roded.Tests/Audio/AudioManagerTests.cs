/*
 * Exercises AudioManager with silent clips of known length and checks volumes, play times and
 * which source holds which clip. Music changes between two sources, effects share a fixed set, and
 * loops, menu music and spoken lines are handled apart. Seconds moves the game on, so the checks
 * fall before, during or after a fade. Some tests also write sound files by name or listen to the
 * mixed output.
 */
using System;
using System.Linq;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using Roded.Localization;
using Roded.Localization.Interop;
using Roded.Pausing;
using Roded.Services;

namespace Roded.Tests.Audio;

/// <summary>Music that takes turns, effects that share sources, and switches that each silence their own.</summary>
public sealed class AudioManagerTests : RodedTest
{
    private readonly AudioManager _audio;

    public AudioManagerTests() => _audio = AudioManager.Instance;

    /// <summary>
    /// The number of samples decides the length; the samples are zero, so nothing is audible.
    /// </summary>
    private static SoundClip Clip(string name, float seconds) => new(name, new float[(int)(seconds * Mixer.Frequency)]);

    private static void Seconds(float seconds) => Frames((int)(seconds * 60));

    [Fact]
    public void It_is_quiet_while_the_player_is_elsewhere_and_goes_on_from_there()
    {
        _audio.PlayMusic(Clip("Town", 60), crossFade: false);
        Seconds(2);
        App.SetFocus(false);
        Seconds(1);
        // Only one of the two sources is playing, so the sum gives its time whichever it is.
        var at = _audio.MusicAudioSource1.Time + _audio.MusicAudioSource2.Time;
        Seconds(3);
        Assert.True(SoundListener.IsPaused);
        Assert.Equal(at, _audio.MusicAudioSource1.Time + _audio.MusicAudioSource2.Time, 3);
        App.SetFocus(true);
        Seconds(1);
        Assert.False(SoundListener.IsPaused);
        Assert.Equal(at + 1, _audio.MusicAudioSource1.Time + _audio.MusicAudioSource2.Time, 1);

        // A pause that was there before stays.
        PauseManager.Instance.Pause();
        App.SetFocus(false);
        Assert.False(_audio.IsPlayingMusic);
        App.SetFocus(true);
        // Regaining focus brings the music back even though the game is still paused, and it must
        // not lift that pause.
        Assert.True(_audio.IsPlayingMusic);
        Assert.True(PauseManager.Instance.IsPaused);
    }

    [Fact]
    public void New_music_comes_while_the_old_goes()
    {
        SoundClip town = Clip("Town", 60), race = Clip("Race", 60);
        _audio.PlayMusic(town);
        // A change takes 1 s, so 1.1 s is safely past it, while 0.5 s falls in the middle with
        // both sources near half.
        Seconds(1.1f);
        Assert.Equal((town, 1f), (_audio.PlayingMusicClip, _audio.MusicAudioSource1.Volume));
        _audio.PlayMusic(race);
        Seconds(0.5f);
        Assert.InRange(_audio.MusicAudioSource1.Volume, 0.3f, 0.7f);
        Assert.InRange(_audio.MusicAudioSource2.Volume, 0.3f, 0.7f);
        Seconds(0.7f);
        // The old source lets go of its clip when the change is over, which leaves it free for the
        // next piece.
        Assert.Equal((race, null, 1f), (_audio.PlayingMusicClip, _audio.MusicAudioSource1.Clip, _audio.MusicAudioSource2.Volume));
        _audio.PlayMusic(town);
        Seconds(0.5f);
        Assert.Same(town, _audio.PlayingMusicClip);

        _audio.PauseMusic();
        // Asking for the paused piece again does not resume it; PlayMusic without a clip does.
        _audio.PlayMusic(town);
        Assert.False(_audio.IsPlayingMusic);
        _audio.PlayMusic();
        Assert.Same(town, _audio.PlayingMusicClip);
        Assert.True(_audio.IsPlayingMusic);
    }

    [Fact]
    public void A_pause_or_a_mute_in_the_middle_of_a_change_silences_both_pieces()
    {
        _audio.PlayMusic(Clip("Town", 60));
        Seconds(1.1f);
        _audio.PlayMusic(Clip("Race", 60));
        Seconds(0.3f);
        _audio.PauseMusic();
        Assert.False(_audio.IsPlayingMusic);
        _audio.PlayMusic();
        // Both sources must resume, or the change would go on with one piece missing.
        Assert.True(_audio.MusicAudioSource1.IsPlaying && _audio.MusicAudioSource2.IsPlaying);
        _audio.MuteMusic(true);
        Seconds(0.3f);
        // The change is only 0.6 s old and still running, yet it must not raise the volumes again
        // while muted.
        Assert.Equal((0f, 0f), (_audio.MusicAudioSource1.Volume, _audio.MusicAudioSource2.Volume));
    }

    [Fact]
    public void A_jingle_that_has_ended_does_not_come_back_after_a_pause()
    {
        _audio.PlayMusic(Clip("Jingle", 0.5f), false, 1, true, 0);
        // This comes after the jingle has begun and does not make it go round. Its 0.5 s are over
        // at 0.7 s, so there is nothing left to resume.
        _audio.SetMusicAsLooping(true);
        Seconds(0.7f);
        _audio.PauseMusic();
        _audio.PlayMusic();
        Assert.False(_audio.IsPlayingMusic);
    }

    [Fact]
    public void Ducking_twice_still_ends_at_the_usual_volume()
    {
        _audio.PlayMusic(Clip("Town", 60), crossFade: false);
        _audio.DuckMusic(0.2f, 3, 0.8f);
        Seconds(1.5f);
        Assert.Equal(0.2f, _audio.MusicAudioSource1.Volume, 2);
        // The second duck starts while the volume is 0.2. It must come back to 1, and not to the
        // level it found.
        _audio.DuckMusic(0.2f, 3, 0.8f);
        Seconds(3.2f);
        Assert.Equal(1, _audio.MusicAudioSource1.Volume, 2);
    }

    [Fact]
    public void Music_is_as_loud_as_it_should_be_whatever_happened_while_it_made_room()
    {
        _audio.PlayMusic(Clip("Town", 60));
        Seconds(0.3f);
        _audio.DuckMusic(0.2f, 2, 2);
        Seconds(1.2f);
        // The fade-in had only reached 0.3 when the duck began. It may not lift the music above
        // 0.2 meanwhile, and afterwards the volume is 1, not 0.3.
        Assert.Equal(0.2f, _audio.MusicAudioSource1.Volume, 2);
        Seconds(1);
        Assert.Equal(1, _audio.MusicAudioSource1.Volume);

        _audio.MuteMusic(true);
        _audio.DuckMusic(0.2f, 2, 2);
        Seconds(0.5f);
        // The duck began in silence, but the mute is lifted before it ends, so the end must lead
        // to 1 and not to 0.
        _audio.MuteMusic(false);
        Seconds(1.6f);
        Assert.Equal(1, _audio.MusicAudioSource1.Volume);

        _audio.DuckMusic(0.2f, 2, 2);
        Seconds(0.5f);
        _audio.PlayMusic(Clip("Race", 60), 0.6f);
        Seconds(0.9f);
        // Race began during the duck and is held down as well. Once the duck is over it rises to
        // its own 0.6.
        Assert.Equal(0.2f, _audio.MusicAudioSource2.Volume, 2);
        Seconds(1);
        Assert.Equal(0.6f, _audio.MusicAudioSource2.Volume);
    }

    [Fact]
    public void A_pause_keeps_music_that_changes_its_volume_but_no_new_clicks()
    {
        _audio.PlayMusic(Clip("Town", 60));
        Seconds(2);
        _audio.PauseAll();
        _audio.FadeMusicVolume(1, 0.5f);
        Seconds(1.1f);
        Assert.False(_audio.IsPlayingMusic);
        _audio.ResumeAll();
        // The fade went on during the pause while the play time stood at 2 s.
        Assert.Equal((true, 2f, 0.5f), (_audio.IsPlayingMusic, MathF.Round(_audio.MusicAudioSource1.Time), _audio.MusicAudioSource1.Volume));

        _audio.PlayUISFX(Clip("Click", 1), true);
        Frames(2);
        _audio.PauseUISFX();
        _audio.PlayUISFX(Clip("Clack", 1), true);
        // A click asked for after PauseUISFX still sounds, unlike an effect from PlaySFX, which is
        // dropped in a pause.
        Assert.True(_audio.IsUISFXPlaying());
    }

    [Fact]
    public void Music_of_menus_that_has_faded_away_comes_back_in_full()
    {
        _audio.PlayUIMusic(Clip("Menu", 60));
        Seconds(1.1f);
        _audio.StopUIMusic();
        Seconds(1.1f);
        _audio.PlayUIMusic(Clip("Map", 60), fadeIn: false);
        // The fade-out left the source at 0, so playing without a fade-in must set the volume
        // again. Below, the chosen 0.7 must likewise outlast a stop.
        Assert.Equal(1, _audio.UIMusicAudioSource.Volume);

        _audio.SetUIMusicVolume(0.7f);
        _audio.StopUIMusic();
        Seconds(1.1f);
        _audio.PlayUIMusic(Clip("Menu", 60), fadeIn: false);
        Assert.Equal(0.7f, _audio.UIMusicAudioSource.Volume);
    }

    [Fact]
    public void Effects_share_ten_sources_and_stand_still_in_a_pause()
    {
        for (var i = 0; i < 11; i++)
        {
            _audio.PlaySFX(Clip($"Bark{i}", 5));
        }
        // The eleventh effect wraps round to source 0 and replaces Bark0.
        Assert.Equal((10, 0, "Bark10"), (_audio.SFXAudioSourceList.Count, _audio.CurrentSFXAudioSource, _audio.SFXAudioSourceList[0].Clip.Name));
        _audio.PauseSFX();
        _audio.PlaySFX(Clip("Late", 5));
        Assert.DoesNotContain(_audio.SFXAudioSourceList, static source => source.Clip.Name == "Late");
        _audio.MuteSFX(true);
        _audio.ResumeSFX();
        // Muted during the pause, the effects must stay at 0 when they resume.
        Assert.All(_audio.SFXAudioSourceList, static source => Assert.Equal(0, source.Volume));

        _audio.StopSFX();
        // The number is a wait in seconds: Second lasts 1 s and is still playing at 1.1 s. First
        // should sound at 2 s but never gets a source, because the later request takes its place.
        _audio.PlaySFX(Clip("First", 1), 2);
        _audio.PlaySFX(Clip("Second", 1), 1);
        Seconds(1.1f);
        Assert.Equal(["Second"], _audio.SFXAudioSourceList.Where(static source => source.IsPlaying).Select(static source => source.Clip.Name));
        Seconds(1.2f);
        Assert.DoesNotContain(_audio.SFXAudioSourceList, static source => source.Clip.Name == "First");
    }

    [Fact]
    public void A_loop_fades_away_and_one_asked_for_in_a_pause_begins_after_it()
    {
        _audio.PlayLoopingSFX("Boat", Clip("Boat", 3), 1, fadeIn: true);
        Seconds(0.3f);
        _audio.StopLoopingSFX("Boat", fadeOut: true);
        // Fading out starts from the volume reached, about 0.3, and does not jump to 1 first.
        Assert.InRange(_audio.LoopingSFXs["Boat"].LoopAudioSource.Volume, 0.2f, 0.4f);
        // Loops are kept by key, here "Sea", and not by the name of the clip.
        _audio.PlayLoopingSFX("Sea", Clip("Waves", 3), 0.5f, fadeIn: true);
        Seconds(1.1f);
        Assert.Equal(0.5f, _audio.LoopingSFXs["Sea"].LoopAudioSource.Volume, 2);
        _audio.PauseAllLoopingSFX();
        _audio.PlayLoopingSFX("Motor", Clip("Motor", 3), 1, fadeIn: false);
        Assert.False(_audio.LoopingSFXs["Motor"].LoopAudioSource.IsPlaying);
        _audio.ResumeAllLoopingSFX();
        Assert.True(_audio.LoopingSFXs["Motor"].LoopAudioSource.IsPlaying);
        _audio.StopLoopingSFX("Motor", fadeOut: true);
        Seconds(0.8f);
        // Motor is asked for again 0.8 s into its fade-out. It must be at full volume at once, and
        // the old fade may not remove it later.
        _audio.PlayLoopingSFX("Motor", Clip("Motor", 3), 1, fadeIn: false);
        Assert.Equal(1, _audio.LoopingSFXs["Motor"].LoopAudioSource.Volume);
        _audio.StopLoopingSFX("Sea", fadeOut: true);
        Seconds(1.1f);
        // A loop that has faded out is taken out of the dictionary, so only Motor is left.
        Assert.Equal(["Motor"], _audio.LoopingSFXs.Keys);
        Assert.Equal(1, _audio.LoopingSFXs["Motor"].LoopAudioSource.Volume);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Music_by_name_goes_on_when_it_is_asked_for_again_and_comes_back_when_it_was_going()
    {
        // The file's text is the length of the silence in seconds.
        Write("Audio/Music/Town.silence", "60");
        Write("Audio/Music/Race.silence", "60");
        // A reset changes the music only if some is playing. Here nothing is, so it stays quiet;
        // further down it does change to Race.
        _audio.ResetBackgroundMusic("Town");
        Assert.False(_audio.IsPlayingMusic);
        _audio.PlayBackgroundMusic("Town", "0.5");
        Seconds(2);
        _audio.PlayBackgroundMusic("Town");
        // Asking for the piece that is playing neither restarts it nor resets its volume of 0.5.
        Assert.Equal(("Town", 0.5f, 2f), (_audio.PlayingMusicClipName, _audio.MusicAudioSource1.Volume, MathF.Round(_audio.MusicAudioSource1.Time)));
        _audio.PlayBackgroundMusic("Race", 1, 1.5f);
        Seconds(0.5f);
        _audio.PlayBackgroundMusic("Town");
        Seconds(1.5f);
        Assert.Equal(("Town", 1f), (_audio.PlayingMusicClipName, _audio.MusicAudioSource1.Volume));
        _audio.ResetBackgroundMusic("Race");
        Seconds(1.1f);
        Assert.Equal("Race", _audio.PlayingMusicClipName);
        // A volume given as text has to be a number.
        Assert.Throws<FormatException>(() => _audio.PlayBackgroundMusic("Town", "loud"));
    }

    [Theory]
    [InlineData("", "0.5", null, "Loop", 0.5f)]
    [InlineData("0.2", "", "Other", "Other", 1f)]
    public void An_opening_leads_into_its_loop_unless_other_music_has_come(string once, string loop, string other, string heard, float volume)
    {
        Write("Audio/Music/Opening.silence", "3");
        Write("Audio/Music/Loop.silence", "60");
        Write("Audio/Music/Other.silence", "60");
        // Even with looping switched on, the opening must play only once.
        _audio.SetMusicAsLooping(true);
        _audio.PlayTwoBackgroundMusicPercentAdjust("Opening", "Loop", once, loop);
        Seconds(1.5f);
        Assert.Equal(("Opening", once == "" ? 1 : 0.2f), (_audio.PlayingMusicClipName, _audio.PlayingMusicAudioSource.Volume));
        _audio.PlayMusic(other);
        // 4.5 s have passed and the opening lasts 3 s, so the loop has begun unless Other came
        // first.
        Seconds(3);
        Assert.Equal((heard, volume), (_audio.PlayingMusicClipName, _audio.PlayingMusicAudioSource.Volume));
    }

    [Fact]
    public void Music_starts_at_a_time_hands_it_on_and_fades_without_starting_again()
    {
        Write("Audio/Music/Drums.silence", "60");
        // A name without a file must not keep the next call from working.
        _audio.PlayMusicAtTime("Missing", 5);
        _audio.PlayMusicAtTime("Drums", 20);
        Seconds(1);
        Assert.Equal(21, _audio.MusicAudioSource1.Time, 1);
        _audio.FadeMusicVolume(0, 0.4f);
        Seconds(1.1f);
        // The time runs on from 21 to 22.1, so the fade did not restart the piece.
        Assert.Equal((22.1f, 0.4f), (MathF.Round(_audio.MusicAudioSource1.Time, 1), _audio.MusicAudioSource1.Volume));
        _audio.PlayMusicInSync(Clip("Flutes", 60), crossFade: true);
        Seconds(1);
        // Flutes takes over the time Drums had reached, 22.1, and is 1 s further by now.
        Assert.Equal(("Flutes", 23.1f), (_audio.PlayingMusicClipName, MathF.Round(_audio.MusicAudioSource2.Time, 1)));

        _audio.EnableMusicLowPassFilter(30000, 0.5f);
        // Values out of range are brought to the nearest limit: 30000 becomes 22000, and 0.5
        // becomes 1.
        Assert.Equal((22000f, 1f), (_audio.MusicAudioSource2.LowPass, _audio.MusicAudioSource2.LowPassResonance));
    }

    [Fact]
    public void Effects_of_a_far_place_are_soft_and_the_next_ones_are_not()
    {
        new SceneObject("Ears").AddComponent<SoundListener>();
        var pop = new SoundClip("Pop", [.. Enumerable.Repeat(0.2f, Mixer.Frequency / 10)]);
        float HowLoud(Vector3? place)
        {
            var loudest = 0f;
            Mixer.Heard = block => loudest = MathF.Max(loudest, block.ToArray().Max());
            if (place is { } from)
            {
                // The place is given up at the end of this block, before any frame passes, so the
                // effect must take its place when PlaySFX is called.
                using var there = _audio.PlaceEffects(from);
                _audio.PlaySFX(pop);
            }
            else
            {
                _audio.PlaySFX(pop);
            }
            // Long enough for the whole 0.1 s pop, so nothing of it is left for the next
            // measurement.
            Seconds(0.3f);
            return loudest;
        }
        var everywhere = HowLoud(null);
        Assert.Equal(everywhere, HowLoud(new Vector3(0, 0, 9)), 2);
        Assert.InRange(HowLoud(new Vector3(0, 0, 45)), everywhere * 0.2f, everywhere * 0.7f);
        Assert.Equal(0, HowLoud(new Vector3(0, 0, 90)), 3);
        // The sources are shared, so one used for a far effect must not keep its place for an
        // effect without one.
        Assert.Equal(everywhere, HowLoud(null), 2);
    }

    [Fact]
    public void Lines_are_spoken_in_the_nearest_language_and_by_key_tell_their_end()
    {
        Write("Configs/Localization.json", """{ "DefaultLocale": "en", "SupportedLocales": ["en", "fr", "fr-CA"] }""");
        CoreServices.Set<ILocalizationService>(new LocalizationService([], new AndroidInterop(static () => "fr-CA")));
        Write("Audio/VO/fr/Hello.silence", "2");
        Write("Audio/VO/Hello.silence", "3");
        Write("Audio/VO/Bye.silence", "4");
        // For fr-CA there is no file, so Hello comes from fr. Bye has no localized file and falls
        // back to the plain one. The lengths tell which was found.
        Assert.Equal((2f, 3f, 4f), (_audio.FindVO("Hello", true).Length, _audio.FindVO("Hello", false).Length, _audio.FindVO("Bye", true).Length));
        Assert.Throws<ArgumentNullException>(static () => AudioManager.LoadLocalizedResource<SoundClip>(null));

        _audio.Initialize();
        _audio.UseAddressableVO = true;
        var ends = 0;
        _audio.PlayVOSFX("Missing");
        _audio.PlayVOSFX("Hello");
        _audio.VOSFXComplete += () => ends++;
        Seconds(1);
        _audio.PauseVOSFX();
        Seconds(3);
        _audio.ResumeVOSFX();
        Seconds(0.9f);
        // The pause does not count: 1.9 s of the 2 s line have been heard, so it is still playing
        // and no end has been told.
        Assert.Equal((true, 0), (_audio.IsVOSFXPlaying(), ends));
        Seconds(0.2f);
        Assert.Equal((false, 1), (_audio.IsVOSFXPlaying(), ends));

        var line = _audio.FindAddressableVO("Bye", false);
        _audio.PlayVOSFX(line);
        Seconds(1);
        // The line is begun again after 1 s of its 4 s. The end expected for the first start, at 4
        // s, must not stop the second, which still runs at 4.5 s.
        _audio.PlayVOSFX(line);
        Seconds(3.5f);
        Assert.True(_audio.IsVOSFXPlaying());
    }
}
