/*
 * Checks sprites, their atlases, animation clips and the atlas builder's data. MakeAtlas writes a
 * shader and one material file for each scale, then builds an atlas with one resolution for each
 * scale. Make and MakeAnimated put a sprite on top of such an atlas. The tests then change the
 * scale, picture, colour or time and read the result from the renderer, the mesh or the events.
 * ScreenScale is shared by all sprites, so Dispose sets it back.
 */
using System;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Sprites;
using Roded.Sprites.Animations;
using Roded.Sprites.AtlasBuilder;

namespace Roded.Tests.Sprites;

public class SpriteTests : RodedTest
{
    /// <summary>
    /// ScreenScale is static. Left at 3, for example, it would decide which page the sprites of the
    /// next test choose.
    /// </summary>
    public override void Dispose()
    {
        RodedSprite.ScreenScale = 1;
        base.Dispose();
    }

    /// <summary>
    /// The largest scale that is not above the screen's is taken from 2, 1 and 0.5, so a screen of
    /// 1.5 gets page 1. A screen of 0.4 is below them all and gets the smallest, 0.5.
    /// </summary>
    [Theory]
    [InlineData(2, "2")]
    [InlineData(1.5f, "1")]
    [InlineData(0.4f, "0.5")]
    [InlineData(3, "2")]
    public void The_sharpest_page_that_the_screen_can_show_is_taken(float screen, string expected)
    {
        RodedSprite.ScreenScale = screen;
        var atlas = MakeAtlas("Bone", 2, 1, 0.5f);
        var sprite = Make(atlas, "Bone");
        Assert.Equal($"Page{expected}", sprite.MeshRenderer.SharedMaterials[0].Name);

        // The window changes while it is hidden.
        RodedSprite.ScreenScale = 1;
        var hidden = Make(atlas, "Bone");
        hidden.SceneObject.SetActive(false);
        RodedSprite.ScreenScale = screen;
        // The sprite was built for a scale of 1. Turning it on must choose again, so a screen of 2
        // now gives Page2 in place of Page1.
        hidden.SceneObject.SetActive(true);
        Assert.Equal($"Page{expected}", hidden.MeshRenderer.SharedMaterials[0].Name);
    }

    [Fact]
    public void A_page_that_is_missing_is_passed_over()
    {
        RodedSprite.ScreenScale = 2;
        var atlas = MakeAtlas("Bone", 2, 1);
        // MakeAtlas writes material files only for the Page names, so this one cannot be loaded.
        // The sprite falls back to the next resolution, but the atlas data still names the missing
        // material.
        atlas.Resolutions[0].SpriteDataList["Bone"].Material = "Nowhere";
        Assert.Equal("Page1", Make(atlas, "Bone").MeshRenderer.SharedMaterials[0].Name);
        Assert.Equal("Nowhere", atlas.GetCurrentResolutionSpriteDataByIndex(0).Material);
    }

    [Fact]
    public void It_shows_what_it_is_told_to_in_the_colour_it_was_given()
    {
        // A name that the atlas lacks falls back to its first picture.
        var sprite = Make(MakeAtlas("Bone Star", 1), "Nothing like that");
        Assert.Equal("Bone", sprite.CurrentSprite);
        // Two pictures have the ids 0 and 1, so both 2 and -1 are out of range and leave the
        // current picture as it is.
        sprite.SpriteId = 2;
        sprite.SpriteId = -1;
        Assert.Equal("Bone", sprite.CurrentSprite);
        sprite.Color = Color.Red;
        sprite.Alpha = 0.5f;
        sprite.SwitchSprite("Star");
        Assert.Equal((1, "Star"), (sprite.SpriteId, sprite.CurrentSprite));
        // Star is the second picture, so MakeAtlas gives it a half size of 5 * 2 = 10, which makes
        // it 20 wide and 20 high.
        Assert.Equal(new Vector3(20, 20), sprite.MeshRenderer.Bounds.Size);
        // Switching brings in other vertices, and the colour set before must be put on them too.
        // Half alpha is 127.5 of 255 and is rounded up to 128.
        Assert.All(sprite.SpriteMesh.Colors, color => Assert.Equal(new Color32(255, 0, 0, 128), color));
    }

    [Fact]
    public void A_picture_on_another_page_is_shown_from_there()
    {
        var atlas = MakeAtlas("Bone Star", 2, 1);
        // Resolutions[1] is the one for scale 1. Its Star now names the other page's material, so
        // the renderer must follow the picture's own data and not the scale of the resolution.
        atlas.Resolutions[1].SpriteDataList["Star"].Material = "Page2";
        var sprite = Make(atlas, "Bone");
        sprite.SwitchSprite("Star");
        Assert.Equal("Page2", sprite.MeshRenderer.SharedMaterials[0].Name);
    }

    [Fact]
    public void Another_look_stays_when_its_picture_changes()
    {
        var sprite = Make(MakeAtlas("Bone Star", 1), "Bone");
        // Once Material has been read, the sprite no longer counts as using the original one.
        // Switching pictures must then keep this material, and only Rebuild brings the original
        // back.
        var look = sprite.MeshRenderer.Material;
        Assert.False(sprite.IsUsingOriginalMaterial);
        sprite.SwitchSprite("Star");
        Assert.Same(look, sprite.MeshRenderer.SharedMaterials[0]);
        sprite.Rebuild();
        Assert.True(sprite.IsUsingOriginalMaterial);
    }

    [Fact]
    public void A_map_with_lists_that_dont_fit_each_other_is_refused()
    {
        var map = new DictionaryStringSpriteData();
        map.Add("Bone", new SpriteData());
        // BeforeWrite puts the entries into a list of keys and a list of values, and AfterRead
        // builds the map from them again. Both lists must have the same length, or keys and values
        // could not be paired.
        map.BeforeWrite();
        map.AfterRead();
        Assert.True(map.ContainsKey("Bone"));
        map.Keys.Add("Star");
        Assert.Equal("There are 2 keys and 1 values after deserialization. Make sure that both key and value types are serializable.", Assert.Throws<FormatException>(map.AfterRead).Message);
    }

    // Ten pictures a second, one in each frame of the game: the picture that is shown, and "!" at the end of the clip.
    [Theory]
    [InlineData(RodedSpriteAnimationWrapMode.Loop, false, "0 1 2 3 0 1 2 3 0 1")]
    [InlineData(RodedSpriteAnimationWrapMode.Loop, true, "0 2 1 0 3 2 1 0 3 2")]
    [InlineData(RodedSpriteAnimationWrapMode.Once, false, "0 1 2 3 3! 3 3 3 3 3")]
    [InlineData(RodedSpriteAnimationWrapMode.Once, true, "0 2 1 0! 0 0 0 0 0 0")]
    [InlineData(RodedSpriteAnimationWrapMode.PingPong, false, "0 1 2 3 2 1 0 1 2 3")]
    [InlineData(RodedSpriteAnimationWrapMode.PingPongOnce, false, "0 1 2 3 2 1 0 0! 0 0")]
    [InlineData(RodedSpriteAnimationWrapMode.Single, false, "0 0! 0 0 0 0 0 0 0 0")]
    public void A_clip_shows_its_pictures_in_their_order(RodedSpriteAnimationWrapMode mode, bool isReversed, string expected)
    {
        var (sprite, _) = MakeAnimated(mode);
        var isOver = false;
        sprite.AnimationComplete += (_, _) => isOver = true;
        sprite.Play("Clip", isReversed);
        // Step 0 asks for no frames, so it reads what Play alone has shown. Each later step lasts
        // 0.1 seconds, which is one picture at 10 a second.
        var shown = Enumerable.Range(0, 10).Select(step =>
        {
            // Cleared before each step, so that "!" marks only the step in which the clip ended.
            // Played forward once, the clip keeps picture 3 for its full time and ends one step
            // later: "3 3!".
            isOver = false;
            Frames(step == 0 ? 0 : 1, 0.1f);
            return sprite.SpriteId + (isOver ? "!" : "");
        }).ToArray();
        Assert.Equal(expected, string.Join(' ', shown));
    }

    [Fact]
    public void Marked_pictures_are_told_of_even_when_a_slow_screen_leaves_them_out()
    {
        var (sprite, clip) = MakeAnimated(RodedSpriteAnimationWrapMode.Loop);
        clip.ClipFrames[1].TriggerEvent = clip.ClipFrames[2].TriggerEvent = true;
        var heard = "";
        sprite.AnimationEvent += (_, _, _, frame) => heard += frame;
        sprite.Play(0);
        Frames(1, 0.1f);
        Frames(1, 0.1f);
        Frames(1, 0.1f);
        Assert.Equal("12", heard);
        // The clip stands at picture 3. At 30 pictures a second, one frame of 0.1 seconds passes
        // 0, 1 and 2, and both marked pictures must be told of although only one can be shown.
        clip.Fps = 30;
        Frames(1, 0.1f);
        Assert.Equal("1212", heard);
    }

    [Fact]
    public void A_clip_that_isnt_there_begins_and_ends_at_once()
    {
        var (sprite, _) = MakeAnimated(RodedSpriteAnimationWrapMode.Loop);
        var heard = "";
        sprite.AnimationStarted += (_, clip) => heard += $"+{clip}";
        sprite.AnimationComplete += (_, clip) => heard += $"-{clip}";
        sprite.Play("Nothing");
        // Both events carry -1 as the clip's id: "+" and "-1" for the start, then "-" and "-1" for
        // the end.
        Assert.Equal("+-1--1", heard);
    }

    [Fact]
    public void Names_are_sorted_by_their_numbers_and_settings_move_to_their_new_place_once()
    {
        var list = new RodedSpriteAtlasBuilderTextureListContainer();
        foreach (var path in new[] { "b.png", "a10.png", "a9.png" })
        {
            list.Add(path);
        }
        // A null entry must not break the sorting, and it comes first. The digits are compared as
        // a number, so a9 stands before a10, where plain text order would put a10 first.
        list.TextureInfos.Add(null);
        list.SortByName();
        Assert.Equal([null, "a9", "a10", "b"], list.TextureInfos.Select(static info => info?.Name));

        var builder = Make<RodedSpriteAtlasBuilder>();
        builder.ShaderType = RodedSpriteShaderType.Custom;
        builder.BeforeWrite();
        builder.ShaderType = RodedSpriteShaderType.BlendAlpha;
        // The first BeforeWrite moved Custom into Settings. The second must not do so again, or
        // the old field would overwrite what Settings already holds.
        builder.BeforeWrite();
        Assert.Equal(RodedSpriteShaderType.Custom, builder.Settings.Copy().ShaderType);
        Assert.Equal("1024 x 512, 12.35% of wastage", new AtlasBuilderResolutionAtlas(12.345f, 1024, 512).ToString());
    }

    /// <summary>
    /// The object is made inactive so that the atlas and the name are set before the sprite is
    /// first switched on.
    /// </summary>
    private static RodedSprite Make(RodedSpriteAtlasData atlas, string name)
    {
        var thing = new SceneObject("Sprite", active: false);
        var sprite = thing.AddComponent<RodedSprite>();
        (sprite.AtlasData, sprite.CurrentSprite) = (atlas, name);
        thing.SetActive(true);
        return sprite;
    }

    /// <summary>
    /// The clip has four frames, which show the pictures 0 to 3 of one page for 0.1 seconds each.
    /// </summary>
    private (RodedAnimatedSprite, RodedSpriteAnimationClip) MakeAnimated(RodedSpriteAnimationWrapMode mode)
    {
        var atlas = MakeAtlas("A B C D", 1);
        var clip = new RodedSpriteAnimationClip { ClipName = "Clip", Fps = 10, CurrentWrapMode = mode };
        clip.ClipFrames.AddRange(Enumerable.Range(0, 4).Select(id => new RodedSpriteAnimationFrame(atlas, id)));
        var sprite = Make<RodedAnimatedSprite>();
        sprite.AnimationData = Make<RodedSpriteAnimationData>();
        sprite.AnimationData.AnimationClips.Add(clip);
        return (sprite, clip);
    }

    /// <summary>
    /// Makes one picture for each name in the list, parted by spaces, on a page for each scale. The
    /// page names are written in the invariant culture here and again in the sprite data. Both must
    /// agree, or the material is not found: 0.5 gives Page0.5 even where a comma is the decimal
    /// sign.
    /// </summary>
    private RodedSpriteAtlasData MakeAtlas(string names, params float[] scales)
    {
        Write("Shaders/Sprite.shader", "texture _MainTex white\nsurface:\nvoid surface(inout Surface s)\n{\n}\n");
        foreach (var scale in scales)
        {
            Write(FormattableString.Invariant($"Page{scale}.material.json"), """{ "shader": "Sprite" }""");
        }
        var atlas = Make<RodedSpriteAtlasData>();
        atlas.Sprites.AddRange(names.Split(' '));
        foreach (var scale in scales)
        {
            var resolution = new AtlasDataResolution(scale);
            for (var i = 0; i < atlas.SpriteCount; i++)
            {
                // Each picture is larger than the one before, 10 wide, then 20, so its size tells
                // which one is shown.
                var half = 5 * (i + 1);
                resolution.SpriteDataList.Add(atlas.Sprites[i], new SpriteData
                {
                    Vertices = [new(-half, -half), new(half, -half), new(-half, half), new(half, half)],
                    Uvs = [new(0, 0), new(1, 0), new(0, 1), new(1, 1)],
                    Material = FormattableString.Invariant($"Page{scale}"),
                });
            }
            // Brings the written lists in line with the entries just added, so that AfterRead
            // would build the same map.
            resolution.SpriteDataList.BeforeWrite();
            atlas.Resolutions.Add(resolution);
        }
        return atlas;
    }
}
