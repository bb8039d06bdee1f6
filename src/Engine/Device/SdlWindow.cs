using System;
using SDL;
using static SDL.SDL3;

namespace Engine.Device;

/// <summary>The real window, with everything the system has to tell about it.</summary>
internal sealed unsafe class SdlWindow : INativeWindow, IGraphicsContext
{
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;

    public SdlWindow(AppOptions options)
    {
        // A touch comes as a touch, not as a mouse as well; Ctrl+C is App's business.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_ENABLE_SCREEN_KEYBOARD, "0"u8);
        // The click that brings the window to the front is a tap as well.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        if (options.IsOffscreen)
        {
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        }
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            throw Failure("There is no screen to open a window on");
        }

        Ask(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        Ask(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        Ask(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        Ask(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        Ask(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        Ask(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        _window = SDL_CreateWindow(options.Title, options.Width, options.Height, SDL_WindowFlags.SDL_WINDOW_OPENGL
            | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (_window is null)
        {
            throw Failure("The window does not open");
        }
        _context = SDL_GL_CreateContext(_window);
        if (_context is null)
        {
            throw Failure("The graphics driver has no OpenGL 3.3");
        }
        SDL_GL_SetSwapInterval(options.HasFixedClock ? 0 : 1);
        SDL_StartTextInput(_window);
        ReadSize();
    }

    public int Width { get; private set; }

    public int Height { get; private set; }

    public IGraphicsContext Graphics => this;

    public bool IsFullscreen
    {
        get => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(_window, value);
    }

    public nint GetFunction(string name) => SDL_GL_GetProcAddress(name);

    public void MakeCurrent() => SDL_GL_MakeCurrent(_window, _context);

    public void Swap() => SDL_GL_SwapWindow(_window);

    public void TakeEvents(int waitMilliseconds = 0)
    {
        SDL_Event e;
        if (waitMilliseconds > 0 && SDL_WaitEventTimeout(&e, waitMilliseconds))
        {
            Take(e);
        }
        while (SDL_PollEvent(&e))
        {
            Take(e);
        }
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private void Take(in SDL_Event e)
    {
    }

    private void ReadSize()
    {
        int width, height;
        if (SDL_GetWindowSizeInPixels(_window, &width, &height) && width > 0 && height > 0)
        {
            (Width, Height) = (width, height);
        }
    }

    private static void Ask(SDL_GLAttr attribute, int value) => SDL_GL_SetAttribute(attribute, value);

    private static DeviceException Failure(string what) => new($"{what}: {SDL_GetError()}");
}
