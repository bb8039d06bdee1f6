using System.Linq;
using Engine.Sound;
using Roded.Audio;

namespace Roded.Tests.Audio;

/// <summary>Music that takes turns, effects that share sources, and switches that each silence their own.</summary>
public sealed class AudioManagerTests : RodedTest
{
    private readonly AudioManager _audio;

    public AudioManagerTests() => _audio = AudioManager.Instance;



    private static SoundClip Clip(string name, float seconds) => new(name, new float[(int)(seconds * Mixer.Frequency)]);

    private static void Seconds(float seconds) => Frames((int)(seconds * 60));

    [Fact]
    public void New_music_comes_while_the_old_goes()
    {
        SoundClip town = Clip("Town", 60), race = Clip("Race", 60);
        _audio.PlayMusic(town);
        Seconds(1.1f);
        Assert.Equal((town, 1f), (_audio.PlayingMusicClip, _audio.MusicAudioSource1.Volume));
        _audio.PlayMusic(race);
        Seconds(0.5f);
        Assert.InRange(_audio.MusicAudioSource1.Volume, 0.3f, 0.7f);
        Assert.InRange(_audio.MusicAudioSource2.Volume, 0.3f, 0.7f);
        Seconds(0.7f);
        Assert.Equal((race, null, 1f), (_audio.PlayingMusicClip, _audio.MusicAudioSource1.Clip, _audio.MusicAudioSource2.Volume));

        _audio.PauseMusic();
        _audio.PlayMusic(town);
        Assert.False(_audio.IsPlayingMusic);
        _audio.PlayMusic();
        Assert.Same(town, _audio.PlayingMusicClip);
        Assert.True(_audio.IsPlayingMusic);
    }

    [Fact]
    public void Ducking_twice_still_ends_at_the_usual_volume()
    {
        _audio.PlayMusic(Clip("Town", 60), crossFade: false);
        _audio.DuckMusic(0.2f, 3, 0.8f);
        Seconds(1.5f);
        Assert.Equal(0.2f, _audio.MusicAudioSource1.Volume, 2);
        _audio.DuckMusic(0.2f, 3, 0.8f);
        Seconds(3.2f);
        Assert.Equal(1, _audio.MusicAudioSource1.Volume, 2);
    }

    [Fact]
    public void Effects_share_ten_sources_and_stand_still_in_a_pause()
    {
        for (var i = 0; i < 11; i++)
        {
            _audio.PlaySFX(Clip($"Bark{i}", 5));
        }
        Assert.Equal((10, 0, "Bark10"), (_audio.SFXAudioSourceList.Count, _audio.CurrentSFXAudioSource, _audio.SFXAudioSourceList[0].Clip.Name));
        _audio.PauseSFX();
        _audio.PlaySFX(Clip("Late", 5));
        Assert.DoesNotContain(_audio.SFXAudioSourceList, static source => source.Clip.Name == "Late");
        _audio.MuteSFX(true);
        _audio.ResumeSFX();
        Assert.All(_audio.SFXAudioSourceList, static source => Assert.Equal(0, source.Volume));

        _audio.StopSFX();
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
        _audio.PlayLoopingSFX("Sea", Clip("Waves", 3), 0.5f, fadeIn: true);
        Seconds(1.1f);
        Assert.Equal(0.5f, _audio.LoopingSFXs["Sea"].LoopAudioSource.Volume, 2);
        _audio.PauseAllLoopingSFX();
        _audio.PlayLoopingSFX("Motor", Clip("Motor", 3), 1, fadeIn: false);
        Assert.False(_audio.LoopingSFXs["Motor"].LoopAudioSource.IsPlaying);
        _audio.ResumeAllLoopingSFX();
        Assert.True(_audio.LoopingSFXs["Motor"].LoopAudioSource.IsPlaying);
        _audio.StopLoopingSFX("Sea", fadeOut: true);
        Seconds(1.1f);
        Assert.Equal(["Motor"], _audio.LoopingSFXs.Keys);
    }
}
