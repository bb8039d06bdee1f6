using System;
using System.Threading;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Device;

/// <summary>The window as the system gives it. Sizes are in pixels.</summary>
internal interface INativeWindow : IDisposable
{
    int Width { get; }

    int Height { get; }

    /// <summary>The part of it that no notch or rounded corner hides, from the bottom left.</summary>
    Rect SafeArea { get; }

    /// <summary>How many pixels are an inch on its screen; 0 when nobody knows.</summary>
    float DotsPerInch { get; }

    bool IsFullscreen { get; set; }

    /// <summary>Null when nothing can be drawn.</summary>
    IGraphicsContext? Graphics { get; }

    /// <summary>Stands in the frame of the window and where the system lists programs.</summary>
    void SetIcon(Texture picture);

    /// <summary>
    /// Hands everything that happened since the last call to <see cref="Input"/> and <see cref="App"/>, in its order.
    /// Waits up to this long for something to happen.
    /// </summary>
    void TakeEvents(int waitMilliseconds = 0);
}

/// <summary>Stands in where the game runs without a window: nothing to see, and nothing happens by itself.</summary>
internal sealed class SilentWindow(int width, int height) : INativeWindow
{
    public int Width => width;

    public int Height => height;

    public Rect SafeArea => new(0, 0, width, height);

    public float DotsPerInch => 96;

    public bool IsFullscreen { get; set; }

    public IGraphicsContext? Graphics => null;

    public void SetIcon(Texture picture)
    {
    }

    public void TakeEvents(int waitMilliseconds = 0) => Thread.Sleep(waitMilliseconds);

    public void Dispose()
    {
    }
}
