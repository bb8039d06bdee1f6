using System;
using System.Threading;
using Engine.Numbers;

namespace Engine.Device;

/// <summary>The window as the system gives it. Sizes are in pixels.</summary>
internal interface INativeWindow : IDisposable
{
    int Width { get; }

    int Height { get; }

    /// <summary>The part of it that no notch or rounded corner hides, from the bottom left.</summary>
    Rect SafeArea { get; }

    bool IsFullscreen { get; set; }

    /// <summary>The size of the screen with the window.</summary>
    Vector2Int ScreenSize { get; }

    /// <summary>Dots an inch; 0 when nobody knows.</summary>
    float Dpi { get; }

    /// <summary>Asks for another size. The system may give a different one, and takes its time.</summary>
    void Resize(int width, int height);

    /// <summary>To the front, wherever it was.</summary>
    void Raise();

    /// <summary>Saves the place of the window for the next start.</summary>
    void RememberPlace();

    /// <summary>Whether the screen may go dark while nobody touches anything.</summary>
    void AllowDarkness(bool allows);

    /// <summary>Whether keys also write letters.</summary>
    void TakeText(bool takes);

    /// <summary>Lets the player choose a picture's file. The answer, null for none, may come from another thread.</summary>
    void PickPicture(Action<string?> then);

    /// <summary>Null when nothing can be drawn.</summary>
    IGraphicsContext? Graphics { get; }

    /// <summary>Sets the picture for the window's frame and the system's lists of programs.</summary>
    /// <param name="pixels">The rows from the bottom up.</param>
    void SetIcon(ReadOnlySpan<Color32> pixels, int width);

    /// <summary>
    /// Hands everything that happened since the last call to <see cref="Input"/> and <see cref="App"/>, in its order.
    /// Waits up to this long for something to happen.
    /// </summary>
    void TakeEvents(int waitMilliseconds = 0);
}

/// <summary>Stands in where the game runs without a window: nothing to see, and nothing happens by itself.</summary>
internal sealed class SilentWindow(int width, int height) : INativeWindow
{
    public int Width { get; private set; } = width;

    public int Height { get; private set; } = height;

    public Rect SafeArea => new(0, 0, Width, Height);

    public bool IsFullscreen { get; set; }

    public Vector2Int ScreenSize { get; } = new(width, height);

    public float Dpi => DeviceFacts.UsualDpi;

    public IGraphicsContext? Graphics => null;

    public void Resize(int width, int height) => (Width, Height) = (width, height);

    public void Raise()
    {
    }

    public void RememberPlace()
    {
    }

    public void AllowDarkness(bool allows)
    {
    }

    public void TakeText(bool takes)
    {
    }

    public void PickPicture(Action<string?> then) => then(null);

    public void SetIcon(ReadOnlySpan<Color32> pixels, int width)
    {
    }

    public void TakeEvents(int waitMilliseconds = 0)
    {
        // Even a sleep of no time lets others go first.
        if (waitMilliseconds > 0)
        {
            Thread.Sleep(waitMilliseconds);
        }
    }

    public void Dispose()
    {
    }
}
