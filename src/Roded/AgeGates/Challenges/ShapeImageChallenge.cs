/*
 * Adds a picture, titles and a restyled screen to the shape question. The constructor takes the
 * picture, its mask and a message delay from the parameters. EnableUI then shows the shape keys,
 * arranges the screen if it is alive, collects the keys and calls Reset itself. Reset is inherited
 * and reaches back here through SetLocalizedShapeQuestion, which uses text keys of its own.
 */
using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Screen;
using Engine.Screen.Letters;
using Roded.Extensions;
using Roded.UI.Styles;

namespace Roded.AgeGates.Challenges;

/// <summary>Asks for a shape beside the picture of what lies behind the gate.</summary>
public sealed class ShapeImageChallenge : ShapeChallenge
{
    public const string Name = "ShapeImage";

    private readonly Texture _image;
    private readonly Texture _mask;

    public ShapeImageChallenge(AgeGateViewUi ui, Dictionary<string, object> challengeParameters) : base(ui, challengeParameters)
    {
        TopTitle = GetText(LocalizationKeys.ShapeTopTitleKey);
        MiddleTitle = GetText(LocalizationKeys.ShapeMiddleTitleKey);
        // Without parameters the picture and mask stay null and the delay keeps its inherited
        // value.
        if (challengeParameters is null)
        {
            return;
        }
        _image = challengeParameters.GetOrNull<Texture>(Keys.ImageShapeGate);
        _mask = challengeParameters.GetOrNull<Texture>(Keys.MaskShapeGate);
        // Only a boxed float counts here. An int or a double under this key turns into null in the
        // cast, and the delay stays as it was.
        MessageDisplayDelayDuration = challengeParameters.GetValue(Keys.MessageDisplayDelayDuration, null) as float? ?? MessageDisplayDelayDuration;
    }

    public override void EnableUI()
    {
        SetCommonUIActive(true);
        if (Alive(UI))
        {
            ArrangePicture();
        }
        // SetupButtons appends, so without this a second call would list each key twice and could
        // spread the answer over the wrong count.
        ShapeButtons.Clear();
        SetupButtons();
        // Has to follow the collecting of keys, as Reset returns at once when there are none.
        Reset();
    }

    /// <summary>
    /// For GreyHeart the key is AGEGATE_SHAPE_GreyHeart_2.
    /// </summary>
    protected override void SetLocalizedShapeQuestion(string colorShape) => Title = GetText(string.Format(CultureInfo.InvariantCulture, LocalizationKeys.ShapeTitleKey, colorShape));

    /// <summary>Shows the picture of what lies behind the gate, cut out by the mask if there is one.</summary>
    internal static void ShowPicture(Image shown, Texture image, Texture mask)
    {
        // With no picture the graphic is left just as it is, shown or hidden.
        if (!Alive(shown) || !Alive(image))
        {
            return;
        }
        if (Alive(shown.Material))
        {
            // The copy takes the place of the old material before any texture is set, so other
            // graphics that use the old one keep their look.
            shown.Material = shown.Material.Copy();
            shown.Material.SetTexture("_MainTex", image);
            if (Alive(mask))
            {
                shown.Material.SetTexture("_SrcTex", mask);
            }
        }
        shown.SceneObject.SetActive(true);
    }

    private void ArrangePicture()
    {
        SetEnabled(UI.TitleBackground, false);
        ShowPicture(UI.AppImage, _image, _mask);
        SetEnabled(UI.TopSectionBackground, false);
        Dress(UI.BackgroundGrayscaleImage, new Color(255, 255, 255, 1));
        SetEnabled(UI.KeypadBackground, true);
        // Without a style the keypad background is still switched on, but keeps the colour of its
        // material.
        if (IfAlive(ZUIStyle.Instance?.Style) is { } style)
        {
            Dress(UI.KeypadBackground, style.GrayscaleColors.BaseColor);
        }
        if (Alive(UI.Labels) && Alive(UI.Labels.TitleText))
        {
            UI.Labels.TitleText.FontStyle = FontStyle.Bold;
        }
        // The disclaimer borrows the top title's colour, so both texts have to be there.
        if (Alive(UI.LeavingAppDisclaimerText) && Alive(UI.Labels) && Alive(UI.Labels.TopTitleText))
        {
            UI.LeavingAppDisclaimerText.Color = UI.Labels.TopTitleText.Color;
        }
        UI.ShowLeavingAppDisclaimer = true;
        if (Alive(UI.RightTextVerticalLayout))
        {
            UI.RightTextVerticalLayout.Alignment = TextAlignment.Middle;
        }
        if (Alive(UI.CloseButtonGraphic))
        {
            UI.CloseButtonGraphic.AnchoredPosition = new Vector2(-25, -25);
        }
    }

    private static void SetEnabled(Graphic graphic, bool isEnabled)
    {
        if (Alive(graphic))
        {
            graphic.ComponentEnabled = isEnabled;
        }
    }

    /// <summary>
    /// Colours a copy of the material, for the same reason as in ShowPicture; a graphic without a
    /// material is passed over.
    /// </summary>
    private static void Dress(Graphic graphic, Color color)
    {
        if (Alive(graphic) && Alive(graphic.Material))
        {
            graphic.Material = graphic.Material.Copy();
            graphic.Material.SetColor(ZUIStyleResource.PropertyNames.GrayscaleBaseColor, color);
        }
    }

    public static class Keys
    {
        public const string ImageShapeGate = "IMAGE_SHAPE_GATE";
        public const string MaskShapeGate = "MASK_SHAPE_GATE";
        public const string MessageDisplayDelayDuration = "MESSAGE_DISPLAY_DELAY_DURATION";
    }

    public static class LocalizationKeys
    {
        public const string ShapeTopTitleKey = "AGEGATE_SHAPE_TITLE";
        public const string ShapeMiddleTitleKey = "AGEGATE_SHAPE_TITLE_2";
        public const string ShapeTitleKey = "AGEGATE_SHAPE_{0}_2";
    }
}
