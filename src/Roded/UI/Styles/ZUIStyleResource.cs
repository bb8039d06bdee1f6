/*
 * Holds the palette that stylers read, and owns a material for drawing pictures in grayscale
 * colours. The colours are plain stored values with defaults, and setting one does not recompute
 * another. The material follows the life of the asset: enabling builds it from the shader and the
 * grayscale colours, disabling destroys it. The static mask tests tell callers which parts of a
 * widget may be coloured.
 */
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;

namespace Roded.UI.Styles;

/// <summary>The colours of all widgets on a screen. Widgets copy them when they are styled, and don't follow later changes.</summary>
public sealed partial class ZUIStyleResource : DataAsset
{
    [Authored]
    private Color32 _primaryColor = Defaults.PrimaryColor;

    [Authored]
    private Color32 _neutralColor = Defaults.NeutralColor;

    [Authored]
    private Color32 _disabledColor = Defaults.DisabledColor;

    [Authored]
    private Color32 _textColor = Defaults.PrimaryColor;

    /// <summary>How much darker derived colours are, 0 to 2.</summary>
    public float DarkeningFactor = 0.5f;

    [Authored]
    private Color32 _backgroundColor = Defaults.BackgroundColor;

    [Authored]
    private ColorBlock _buttonColors = Defaults.ButtonColors;

    [Authored]
    private ColorBlock _buttonTextColors = Defaults.ButtonTextColors;

    [Authored]
    private ColorBlock _toggleButtonColors = Defaults.ToggleButtonColors;

    [Authored]
    private ColorBlock _toggleButtonTextColors = Defaults.ToggleButtonTextColors;

    [Authored]
    private ColorBlock _toggleSwitchColors = Defaults.ToggleSwitchColors;

    /// <summary>
    /// Sources for the generated schemes. Changing them does not alter the toggle switch block
    /// until a scheme is generated again.
    /// </summary>
    public Color32 ToggleSwitchActiveColor = new(57, 185, 126);
    public Color32 ToggleSwitchInactiveColor = new(213, 217, 218);

    [Authored]
    private GrayscaleColorBlock _grayscaleColors = GrayscaleColorBlock.DefaultColorBlock;

    /// <summary>Draws pictures in the grayscale colours; none for pictures as they are.</summary>
    public Shader GrayscaleShader;

    /// <summary>
    /// Made at run time and not authored. It is null until the asset is enabled with a living
    /// shader, and again after disabling.
    /// </summary>
    private Material _grayscaleMaterial;

    /// <summary>
    /// Starting values for the fields above. They are static because field initialisers cannot read
    /// instance members.
    /// </summary>
    public static class Defaults
    {
        public static Color32 BackgroundColor => new(0, 0, 0);
        public static Color32 DisabledColor => new(128, 128, 128);
        public static Color32 NeutralColor => new(255, 255, 255);
        public static Color32 PrimaryColor => new(0, 0, 0);
        public static ColorBlock ButtonColors => ColorBlock.Default;
        public static ColorBlock ButtonTextColors => default;
        public static ColorBlock ToggleButtonColors => ColorBlock.Default;
        public static ColorBlock ToggleButtonTextColors => default;
        public static ColorBlock ToggleSwitchColors => ColorBlock.Default;
    }

    public static class MaterialNames
    {
        public const string Grayscale = "Grayscale";
    }

    /// <summary>
    /// These must match the keywords the shader declares, letter for letter.
    /// </summary>
    public static class ShaderKeywords
    {
        public const string UseGrayscaleColoring = "USE_GRAYSCALE_COLORING";
        public const string UseVertexColors = "USE_VERTEX_COLORS";
        public const string UseCanvas = "USE_CANVAS";
    }

    /// <summary>
    /// These must match the shader's properties: SetColor passes over a name the material does not
    /// have, so a misspelt one shows no error, only a colour that is not applied.
    /// </summary>
    public static class PropertyNames
    {
        public const string GrayscaleBaseColor = "_GrayscaleBaseColor";
        public const string GrayscaleHighlightColor = "_GrayscaleHighlightColor";
        public const string GrayscaleOutlineColor = "_GrayscaleOutlineColor";
    }

    public Color32 BackgroundColor
    {
        get => _backgroundColor;
        set => _backgroundColor = value;
    }

    public Color32 NeutralColor
    {
        get => _neutralColor;
        set => _neutralColor = value;
    }

    public Color32 PrimaryColor
    {
        get => _primaryColor;
        set => _primaryColor = value;
    }

    public Color32 DisabledColor
    {
        get => _disabledColor;
        set => _disabledColor = value;
    }

    public Color32 TextColor
    {
        get => _textColor;
        set => _textColor = value;
    }

    public ColorBlock ButtonColors
    {
        get => _buttonColors;
        set => _buttonColors = value;
    }

    public ColorBlock ButtonTextColors
    {
        get => _buttonTextColors;
        set => _buttonTextColors = value;
    }

    public ColorBlock ToggleButtonColors
    {
        get => _toggleButtonColors;
        set => _toggleButtonColors = value;
    }

    public ColorBlock ToggleButtonTextColors
    {
        get => _toggleButtonTextColors;
        set => _toggleButtonTextColors = value;
    }

    public ColorBlock ToggleSwitchColors
    {
        get => _toggleSwitchColors;
        set => _toggleSwitchColors = value;
    }

    /// <summary>
    /// The block is a struct, so reading gives a copy. To change one colour, change the copy and
    /// assign the whole block back. The existing material keeps the colours it was built with.
    /// </summary>
    public GrayscaleColorBlock GrayscaleColors
    {
        get => _grayscaleColors;
        set => _grayscaleColors = value;
    }

    /// <summary>Null without a grayscale shader.</summary>
    [AliveOrNull]
    public Material GrayscaleMaterial
    {
        // Turns a destroyed material into a real null, so callers can use plain null checks.
        get => IfAlive(_grayscaleMaterial);
        // A material set here passes into the asset's ownership: disabling destroys it like one
        // built here.
        set => _grayscaleMaterial = value;
    }

    /// <summary>
    /// Tests a single bit, so other flags don't matter: Background with Text is 5, and 5 &amp; 1 is
    /// 1, which is true; SoundEffects alone is 2, and 2 &amp; 1 is 0, which is false. Default has
    /// all these bits set and passes.
    /// </summary>
    public static bool ShouldStyleBackground(ZUIStyleMask mask) => (mask & ZUIStyleMask.Background) != 0;

    public static bool ShouldStyleText(ZUIStyleMask mask) => (mask & ZUIStyleMask.Text) != 0;

    protected override void OnAssetEnabled() => CreateMaterials();

    protected override void OnAssetDisabled() => DestroyMaterials();

    private void CreateMaterials()
    {
        // Without a shader there is nothing to build, and GrayscaleMaterial stays null.
        if (!Alive(GrayscaleShader))
        {
            return;
        }
        _grayscaleMaterial = new Material(GrayscaleShader) { Name = MaterialNames.Grayscale };
        _grayscaleMaterial.SetKeyword(ShaderKeywords.UseGrayscaleColoring, true);
        _grayscaleMaterial.SetKeyword(ShaderKeywords.UseCanvas, true);
        _grayscaleMaterial.SetKeyword(ShaderKeywords.UseVertexColors, true);
        // The colours are copied into the material here and nowhere else, so new grayscale colours
        // reach it when the asset is next enabled.
        SetColor(PropertyNames.GrayscaleBaseColor, _grayscaleColors.BaseColor);
        SetColor(PropertyNames.GrayscaleHighlightColor, _grayscaleColors.HighlightColor);
        SetColor(PropertyNames.GrayscaleOutlineColor, _grayscaleColors.OutlineColor);
    }

    private void SetColor(string property, Color color)
    {
        // Lets a shader leave out some of the three colours.
        if (_grayscaleMaterial.Has(property))
        {
            _grayscaleMaterial.SetColor(property, color);
        }
    }

    /// <summary>
    /// Counterpart of CreateMaterials. The field is cleared so that nothing keeps hold of the
    /// destroyed object.
    /// </summary>
    private void DestroyMaterials()
    {
        Destroy(_grayscaleMaterial);
        _grayscaleMaterial = null;
    }
}
