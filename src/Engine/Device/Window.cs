namespace Engine.Device;

/// <summary>The one window of the game, or a silent stand-in of the same size when it runs without one.</summary>
public static class Window
{
    /// <summary>In pixels.</summary>
    public static int Width { get; private set; } = 1280;

    public static int Height { get; private set; } = 720;

    public static float Aspect => (float)Width / Height;

    internal static void Open(AppOptions options)
    {
        Width = options.Width;
        Height = options.Height;
    }

    internal static void Close()
    {
    }

    public static void Minimize()
    {
    }
}
