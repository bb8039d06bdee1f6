namespace Engine.Drawing;

/// <summary>A texture that is painted on another, or on the frame. Another thread may do it, so its material stays as it is.</summary>
public sealed class PaintStep
{
    /// <param name="target">Null for the frame.</param>
    public PaintStep(Texture source, RenderTexture? target, Material material)
    {
        (Source, Target, Material, Keywords) = (source, target, material, material.AllKeywords);
        material.SetTexture("_MainTex", source);
    }

    public Texture Source { get; }

    public RenderTexture? Target { get; }

    public Material Material { get; }

    internal string Keywords { get; }
}
