namespace Engine.Drawing;

public enum GraphicsDeviceType
{
    Null = 4,
    OpenGLCore = 17,
}

/// <summary>What draws the picture, as it calls itself. Empty without a window.</summary>
public static class GraphicsFacts
{
    public static string Name { get; internal set; } = "";

    public static string Vendor { get; internal set; } = "";

    public static string Version { get; internal set; } = "";

    /// <summary>Of the last picture, over all its passes.</summary>
    public static int DrawCalls => Gl.GlPainter.DrawCalls;

    public static int Triangles => Gl.GlPainter.Triangles;

    public static GraphicsDeviceType Type => Name.Length > 0 ? GraphicsDeviceType.OpenGLCore : GraphicsDeviceType.Null;
}
