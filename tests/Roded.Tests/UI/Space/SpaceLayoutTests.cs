/*
 * Checks how components place, stretch and translate themselves when the screen or the language is
 * not the one they were made for. A test fills an inactive object and wakes it; some results are
 * there at once, others after a few frames. Expected numbers come from the ratio between the size
 * a thing was made for and the 1280 x 720 the camera sees. Words stands in for the localization
 * service and is put into CoreServices before the text and the sprite wake, since they take their
 * language from it.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Screen.Letters;
using Roded.Localization;
using Roded.Localization.Assets;
using Roded.Localization.Locales;
using Roded.Services;
using Roded.Sprites;
using Roded.UI;
using Roded.UI.Components;
using Roded.UI.Components.Scaling;

namespace Roded.Tests.UI.Space;

/// <summary>What was placed for one screen on another: the camera sees 1280 x 720 units.</summary>
public class SpaceLayoutTests : SpaceTest
{
    /// <summary>
    /// Mode 2 maps half a screen of 512 x 384 onto 640 x 360: 192 x 360 / 384 = 180. 600 lies
    /// beyond the old edge and still lands on the new one at 640. Mode 0 leaves the place as it is.
    /// </summary>
    [Theory]
    [InlineData(512, 0, 640, 0)]
    [InlineData(600, -384, 640, -360)]
    [InlineData(0, 192, 0, 180)]
    [InlineData(512, 100, 512, 100, 0)]
    public void What_stood_at_an_edge_stands_there_again(float x, float y, float newX, float newY, int mode = 2)
    {
        var thing = MakeThing<ScreenAnchor>("Thing", new Vector3(x, y, 5), Vector3.One);
        FillMode(thing, "_horizontalMode", mode);
        FillMode(thing, "_verticalMode", mode);
        thing.SceneObject.SetActive(true);
        Frames(3);
        Assert.True(Vector3.Distance(new Vector3(newX, newY, 5), thing.Transform.Position) < 0.01f);
        // Switching off gives back the place from before, so that waking again does not map a
        // mapped position.
        thing.SceneObject.SetActive(false);
        Assert.Equal(new Vector3(x, y, 5), thing.Transform.Position);
    }

    /// <summary>
    /// The width doubles from 640 to 1280 and the height stays 720, so X goes from 400 to 800 and Y
    /// keeps its 100. The reservation covers 490 to 510: 250 becomes 500, falls inside and is moved
    /// to 490.
    /// </summary>
    [Theory]
    [InlineData(RepositiontoResizeCamAxis.XAndY, 400, 800)]
    [InlineData(RepositiontoResizeCamAxis.XOnly, 400, 800)]
    [InlineData(RepositiontoResizeCamAxis.YOnly, 400, 400)]
    // Into a place that somebody has reserved: out of it on the side of the middle.
    [InlineData(RepositiontoResizeCamAxis.XAndY, 250, 490)]
    public void Things_move_outwards_on_a_wider_screen(RepositiontoResizeCamAxis axis, float x, float expected)
    {
        CoreServices.Set<IUIService>(new UIService());
        var reserved = MakeThing<SafeAreaScreenSpaceReservation>("Reserved", new Vector3(500, 100), new Vector3(20, 200, 1));
        Fill(reserved, "_collider", reserved.GetComponent<BoxCollider>());
        reserved.SceneObject.SetActive(true);
        var thing = MakeThing<RepositionToResizeCam>("Thing", new Vector3(x, 100), Vector3.One);
        (thing.DefaultSize, thing.RepositionAxis) = (new Vector2(640, 720), axis);
        thing.SceneObject.SetActive(true);
        Frames(2);
        Assert.Equal(new Vector3(expected, 100), thing.Transform.LocalPosition);
    }

    [Fact]
    public void Things_grow_with_the_screen()
    {
        var cover = MakeThing<ScaleToResolution>("Cover", new Vector3(10, 0), Vector3.One);
        Fill(cover, "_defaultSize", new Vector2(640, 720));
        Fill(cover, "_anchor", ScaleToResolutionAnchor.Left);
        Fill(cover, "_scaleType", ScaleToResolutionType.WidthOnly);
        cover.SceneObject.SetActive(true);
        // No frame has passed, so the work is done on waking. The width grows by 1280 / 640 = 2,
        // and WidthOnly leaves Y and Z at 1.
        Assert.Equal((new Vector3(2, 1, 1), new Vector3(370, 0)), (cover.Transform.LocalScale, cover.Transform.LocalPosition));
        var wide = MakeThing<ScaleToAspectRatio>("Wide", default, Vector3.One);
        wide.SceneObject.SetActive(true);
        Assert.Equal(1.444f, wide.Transform.LocalScale.X, 0.001f);
    }

    [Theory]
    [InlineData(15, 4)]
    [InlineData(5, 0)]
    public void A_box_is_as_long_as_what_it_holds(float content, float stretch)
    {
        // The triangle spans the given width around zero, so the bounds of the mesh are as wide as
        // the piece should be.
        SceneObject Piece(string name, float width)
        {
            var piece = Make<Engine.Drawing.MeshRenderer>(name);
            piece.Mesh = new Engine.Drawing.Mesh { Vertices = [new(-width / 2, 0), new(width / 2, 0), new(0, 1)], Triangles = [[0, 1, 2]] };
            return piece.SceneObject;
        }
        var box = Make<ScalableBox>("Box");
        (box.LeftPiece, box.MiddlePiece, box.RightPiece) = (Piece("Left", 5), Piece("Middle", 2), Piece("Right", 5));
        box.ExpendAnchor = new SceneObject("Edge", box.MiddlePiece.Transform).Transform;
        // The edge is a child of the middle piece, at half its width of 2, and so moves with its
        // scale: stretched by 4 it stands at 1 x 4 = 4, where the right piece has to follow. At a
        // stretch of 0 both are at 0.
        box.ExpendAnchor.LocalPosition = new Vector3(1, 0);
        Frames(1);
        box.UpdateBoxSize(content);
        Assert.Equal((stretch, stretch), (box.MiddlePiece.Transform.LocalScale.X, box.RightPiece.Transform.Position.X));
    }

    [Fact]
    public void Letters_and_pictures_follow_the_language_there_and_back()
    {
        var words = new Words();
        CoreServices.Set<ILocalizationService>(words);
        var text = MakeThing<WorldText>("Text", new Vector3(0, 10), Vector3.One);
        text.CharacterSize = 10;
        text.AddComponent<LocalizedFontText>();
        text.SceneObject.SetActive(true);
        var atlas = Make<RodedSpriteAtlasData>("Atlas");
        atlas.Sprites.AddRange(["Sign", "SignEN", "SignJA"]);
        var sprite = MakeThing<RodedSprite>("Sprite", default, Vector3.One);
        sprite.AtlasData = atlas;
        var localized = sprite.AddComponent<LocalizedSprite>();
        Fill(localized, "_spriteBaseName", "Sign");
        Fill(localized, "_fallbackLanguage", "EN");
        sprite.SceneObject.SetActive(true);
        // The second round shows that nothing adds up: 10 x 1.2 = 12 and 10 + 5 = 15 have to come
        // from the first values, not from the last ones. French has no font here and no SignFR in
        // the atlas, so the text goes back to its own size and the sprite to the fallback EN.
        for (var i = 0; i < 2; i++)
        {
            words.Locale = Locale.Parse("ja");
            Assert.Equal((12f, 15f, "SignJA"), (text.CharacterSize, text.Transform.LocalPosition.Y, sprite.CurrentSprite));
            words.Locale = Locale.Parse("fr");
            Assert.Equal((10f, 10f, "SignEN"), (text.CharacterSize, text.Transform.LocalPosition.Y, sprite.CurrentSprite));
        }
    }

    /// <summary>
    /// RemapMode is a non-public enum nested in ScreenAnchor, so it is looked up by reflection and
    /// the number turned into its type before the field is filled.
    /// </summary>
    private static void FillMode(ScreenAnchor anchor, string field, int mode)
        => Fill(anchor, field, Enum.ToObject(typeof(ScreenAnchor).GetNestedType("RemapMode", System.Reflection.BindingFlags.NonPublic)!, mode));

    /// <summary>Japanese has a font of its own.</summary>
    private sealed class Words : ILocalizationService
    {
        private readonly LocalizedFont _font = new(new Font("Brush", [], 1, 1), Locale.Parse("ja")) { Scale = 1.2f, Offset = new Vector3(0, 5) };
        private Locale _locale = Locale.Parse("en");

        public event Action<Locale> LocaleUpdated;

        public Locale Locale
        {
            get => _locale;
            // The value is stored before the event goes out, so a listener that reads Locale gets
            // the new one. PreferredLocale stores without telling.
            set
            {
                _locale = value;
                LocaleUpdated?.Invoke(value);
            }
        }

        public Locale DefaultLocale => _locale;

        public Locale PreferredLocale { set => _locale = value; }

        public IReadOnlyList<Locale> SupportedLocales => [];

        public Locale SystemLocale => _locale;

        public string FormatCurrency(Locale locale, decimal value) => "";

        public IReadOnlyList<Locale> GetFallbacks(Locale locale) => [];

        public LocalizedFont GetFont(Locale locale, Font font) => locale.ID == "ja" ? _font : null;

        public string GetText(string key, string defaultValue = null) => defaultValue;
    }
}
