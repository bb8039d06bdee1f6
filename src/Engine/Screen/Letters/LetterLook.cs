using Engine.Numbers;

namespace Engine.Screen.Letters;

/// <summary>The rim and the shadow that keep letters readable on any ground. Lengths are shares of the font's size.</summary>
public record struct LetterLook()
{
    public Color OutlineColor = new(0.2f, 0.22f, 0.3f);

    /// <summary>0 for none.</summary>
    public float OutlineWidth;

    public Color ShadowColor = new(0.1f, 0.16f, 0.3f, 0.45f);

    /// <summary>Right and up; zero for no shadow.</summary>
    public Vector2 ShadowOffset;

    /// <summary>How far the shadow's edge fades out.</summary>
    public float ShadowSoftness;
}
