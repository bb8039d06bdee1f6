using System;
using Engine.Assets;
using Engine.Sound;
using ZARQ.GameScene;

namespace ZARQ.Tests.GameScene;

/// <summary>One swipe, one sound.</summary>
public sealed class BoneSwipeLoadingScreenTests : GameTest
{
    private const float Loudness = 0.1f;

    /// <summary>Makes clips that stay equally loud, so that the loudness tells how many sound.</summary>
    public sealed class HumReader : AssetReader
    {
        public override string[] Endings => [".hum"];

        public override Type[] Makes => [typeof(SoundClip)];

        public override object Read(AssetFile file, Type wanted)
        {
            var samples = new float[Mixer.Frequency * 5];
            Array.Fill(samples, Loudness);
            return new SoundClip("Hum", samples);
        }
    }

    [Fact]
    public void Asked_twice_it_sounds_once_for_each_coming_and_going()
    {
        Write("Audio/SFX/ZARQ_UI_Transition.hum", "");
        var heard = 0f;
        Mixer.Heard = block => heard = block.Span[^1];
        int Sounding()
        {
            Frames(2);
            return (int)MathF.Round(heard / Loudness);
        }

        var screen = Make<BoneSwipeLoadingScreen>();
        screen.Show(null, null);
        Assert.Equal(1, Sounding());
        screen.Show(null, null);
        Assert.Equal(1, Sounding());
        screen.Hide(null);
        Assert.Equal(2, Sounding());
        screen.Hide(null);
        Assert.Equal(2, Sounding());
        screen.Show(null, null);
        Assert.Equal(3, Sounding());
    }
}
