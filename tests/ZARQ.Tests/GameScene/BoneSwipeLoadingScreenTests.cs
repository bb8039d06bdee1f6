using System;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Sound;
using Roded.Sprites;
using ZARQ.Characters;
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

    [Theory]
    [InlineData(CharacterName.DINO_SAURIN, "#ff9d6b", "DinoSaurin_Up")]
    [InlineData(CharacterName.DINO_TAMBLO, "#e8542f", "Tamblo_Up")]
    [InlineData(CharacterName.NONE, "#1fa79b", "Dorvo_Up")]
    public void It_has_the_colour_and_the_face_of_whoever_is_played(CharacterName pup, string color, string face)
    {
        Write("Colours.asset.json", """
            { "type": "CharacterUIDefinition", "m_CharacterUIDatas": [{ "m_CharacterName": "DORVO", "m_BaseColor": "#1fa79b" }, { "m_CharacterName": "TAMBLO", "m_BaseColor": "#e8542f" }, { "m_CharacterName": "DINO_SAURIN", "m_BaseColor": "#ff9d6b" }] }
            """);
        Write("Pups.template.json", """{ "components": [{ "type": "RodedSpriteAtlasData", "_sprites": ["Lirra_Up", "Dorvo_Up", "Tamblo_Up", "DinoSaurin_Up"] }] }""");
        Write("Swipe.template.json", """
            {
              "rect": {}, "components": ["Image", { "type": "BoneSwipeLoadingScreen", "m_Backgrounds": ["."], "m_Colours": "Colours", "_face": "Face" }],
              "children": [{ "name": "Face", "components": [{ "type": "RodedSprite", "AtlasData": "res:Pups" }] }]
            }
            """);
        var swipe = Instantiate(Resources.Load<SceneObject>("Swipe"));
        BoneSwipeLoadingScreen.CurrentCharacter = pup;
        swipe.GetComponent<BoneSwipeLoadingScreen>().Show(null, null);
        Assert.Equal(Color.TryParse(color, out var wanted) ? wanted : default, swipe.GetComponent<Image>().Color);
        Assert.Equal(face, swipe.GetComponentInChildren<RodedSprite>().CurrentSprite);
    }
}
