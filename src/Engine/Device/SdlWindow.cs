/*
 * Opens an SDL window with an OpenGL 3.3 core context and turns the system's events into calls on
 * App, Input, Pen, Display and AudioOutput. The constructor leaves the window hidden until the
 * first Show or Swap. From then on TakeEvents empties the queue and Take sorts each event, which
 * also keeps the size and the ordinary place current. SDL's window coordinates are points from the
 * top left, while the positions handed on are pixels from the bottom left. Share moves the main
 * context to a hidden window, so that another thread can present to the visible one.
 */
using System;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Numbers;
using Engine.Objects;
using SDL;
using static SDL.SDL3;

namespace Engine.Device;

/// <summary>The real window, with everything the system has to tell about it.</summary>
internal sealed unsafe class SdlWindow : INativeWindow, IGraphicsContext
{
    // The system may read these as long as the player chooses.
    private static readonly SDL_DialogFileFilter* s_pictures = MakePictureFilter();

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly bool _keepsPlace;

    // The context of the thread that presents, and the hidden window with which the main thread draws meanwhile.
    private SdlContext? _shared;
    private SDL_Window* _backstage;
    /// <summary>
    /// The last ordinary place, neither maximized nor full. ReadPlace replaces it and RememberPlace
    /// adds the two flags when it saves.
    /// </summary>
    private WindowPlace _place;
    private bool _isShown;

    public SdlWindow(AppOptions options)
    {
        // A touch comes as a touch, not as a mouse as well, and a pen only as a mouse; Ctrl+C is App's business.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        // Text input that TakeText starts brings up no keyboard on the screen.
        SDL_SetHint(SDL_HINT_ENABLE_SCREEN_KEYBOARD, "0"u8);
        // The click that brings the window to the front is a tap as well.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // The third value is an identifier, so the spaces go: "My Game" becomes "MyGame".
        SDL_SetAppMetadata(options.Title, options.Version, options.Title.Replace(" ", ""));
        if (options.IsOffscreen)
        {
            // The driver is chosen while the video part starts, so this hint has to come before
            // that.
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        }
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            throw Failure("There is no screen to open a window on");
        }

        // SDL reads these attributes when it makes the window and the context, so they must be set
        // before both.
        Ask(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        Ask(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        Ask(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        Ask(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        Ask(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        Ask(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        // It starts hidden, so that its place and size can be settled before the player sees it.
        _window = SDL_CreateWindow(options.Title, options.Width, options.Height, SDL_WindowFlags.SDL_WINDOW_OPENGL
            | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (_window is null)
        {
            throw Failure("The window does not open");
        }
        SDL_SetWindowMinimumSize(_window, 480, 320);
        _context = SDL_GL_CreateContext(_window);
        if (_context is null)
        {
            throw Failure("The graphics driver has no OpenGL 3.3");
        }
        // Only now is there a window to move, and it is still hidden.
        _keepsPlace = options.KeepsWindowPlace;
        if (_keepsPlace)
        {
            GoToPlace();
        }
        // This applies to the current context, which the new one became when it was made. With 1 a
        // swap waits for the screen; a fixed clock doesn't go by the screen, so there it is 0 and
        // swaps don't wait.
        SDL_GL_SetSwapInterval(options.HasFixedClock ? 0 : 1);
        // GoToPlace may have changed the size, and no event has been taken yet that would tell, so
        // it is read last.
        ReadSize();
    }

    /// <summary>
    /// In pixels, not in points. ReadSize sets both sides together and keeps the old ones when a
    /// side is 0.
    /// </summary>
    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>
    /// SDL gives points from the top, the result is in pixels from the bottom. With density 2,
    /// Height 1200 and an area at y 20 that is 560 high, the lower edge is 1200 - 580 * 2 = 40. If
    /// SDL can't tell, the whole window counts.
    /// </summary>
    public Rect SafeArea
    {
        get
        {
            SDL_Rect area;
            if (!SDL_GetWindowSafeArea(_window, &area))
            {
                return new Rect(0, 0, Width, Height);
            }
            var density = SDL_GetWindowPixelDensity(_window);
            return new Rect(area.x * density, Height - (area.y + area.h) * density, area.w * density, area.h * density);
        }
    }

    public IGraphicsContext Graphics => this;

    public bool IsFullscreen
    {
        get => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(_window, value);
    }

    /// <summary>
    /// A display mode is in points as well: 1440 x 900 at density 2 gives 2880 x 1800. Without a
    /// mode the window's own size stands in.
    /// </summary>
    public Vector2Int ScreenSize
    {
        get
        {
            var mode = SDL_GetDesktopDisplayMode(SDL_GetDisplayForWindow(_window));
            return mode is null
                ? new Vector2Int(Width, Height)
                : new Vector2Int((int)(mode->w * mode->pixel_density), (int)(mode->h * mode->pixel_density));
        }
    }

    // The system tells how much larger than usual it shows things there, which goes by the density.
    public float Dpi => SDL_GetWindowDisplayScale(_window) * DeviceFacts.UsualDpi;

    /// <summary>
    /// Takes pixels, but SDL wants points: 1280 pixels at density 2 are 640 points, and fractions
    /// are cut off. Width and Height follow only when Take gets the event for the new pixel size.
    /// </summary>
    public void Resize(int width, int height)
    {
        var density = SDL_GetWindowPixelDensity(_window);
        SDL_SetWindowSize(_window, (int)(width / density), (int)(height / density));
    }

    /// <summary>
    /// A minimized window is restored first, since raising only changes the order of windows.
    /// </summary>
    public void Raise()
    {
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0)
        {
            SDL_RestoreWindow(_window);
        }
        SDL_RaiseWindow(_window);
    }

    public void RememberPlace()
    {
        // Whoever moves the window and closes it at once may do both during one frame.
        SDL_PumpEvents();
        // This changes nothing while the window is full, maximized, minimized or hidden. The
        // ordinary place from before is saved then, together with the flags, so the next start can
        // return to either.
        ReadPlace();
        var isMaximized = (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        (_place with { IsMaximized = isMaximized, IsFullscreen = IsFullscreen }).Save();
    }

    public void AllowDarkness(bool allows) => _ = allows ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();

    /// <summary>
    /// SDL itself knows whether text input is on, so repeated calls with the same value do nothing
    /// and no flag has to be kept here.
    /// </summary>
    public void TakeText(bool takes)
    {
        if (SDL_TextInputActive(_window) != takes)
        {
            _ = takes ? SDL_StartTextInput(_window) : SDL_StopTextInput(_window);
        }
    }

    /// <summary>
    /// The handle keeps the delegate alive while only native code refers to it, and OnPicturePicked
    /// frees it. The call returns before the player has chosen, and the answer may come on another
    /// thread. The last argument allows one file only.
    /// </summary>
    public void PickPicture(Action<string?> then)
        => SDL_ShowOpenFileDialog(&OnPicturePicked, GCHandle.ToIntPtr(GCHandle.Alloc(then)), _window, s_pictures, 1, (byte*)null, false);

    public nint GetFunction(string name) => SDL_GL_GetProcAddress(name);

    /// <summary>
    /// Once Share has succeeded, the visible window belongs to the other context, so the main one
    /// draws with the hidden window. Before that, or when Share failed, _backstage is null and the
    /// visible window is used.
    /// </summary>
    public void MakeCurrent() => SDL_GL_MakeCurrent(_backstage is null ? _window : _backstage, _context);

    public void Show()
    {
        if (!_isShown)
        {
            // If showing fails, the flag stays false and the next Swap tries again.
            _isShown = SDL_ShowWindow(_window);
        }
    }

    public void Swap()
    {
        Show();
        SDL_GL_SwapWindow(_window);
    }

    /// <summary>
    /// Gives a second context for a presenting thread, or null when the system isn't Linux, when
    /// there already is one, or when making it fails. The main context must be current on the
    /// calling thread, because the new one shares its objects with whichever is current.
    /// </summary>
    public IGraphicsContext? Share()
    {
        if (!OperatingSystem.IsLinux() || _shared is not null)
        {
            return null;
        }
        _backstage = SDL_CreateWindow("", 16, 16, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        // This holds for later contexts too, so it is set back to 0 right after the one that needs
        // it.
        Ask(SDL_GLAttr.SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
        var context = _backstage is null ? null : SDL_GL_CreateContext(_backstage);
        Ask(SDL_GLAttr.SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 0);
        // Tries the new context on the visible window, where it will have to work. Only then is it
        // handed out.
        if (context is not null && SDL_GL_MakeCurrent(_window, context))
        {
            _shared = new SdlContext(_window, context);
        }
        else
        {
            CloseBackstage();
        }
        // Making and trying the new context took the main one's place on this thread. This brings
        // it back, on the hidden window after success and on the visible one after failure, as
        // CloseBackstage has cleared _backstage by then.
        MakeCurrent();
        return _shared;
    }

    public void Leave() => SDL_GL_MakeCurrent(null, null);

    /// <summary>
    /// The pixels come row by row from the bottom. The height follows from the width, so 12 pixels
    /// with width 4 are 3 rows, and row 0 is copied to offset (3 - 1 - 0) * 4 = 8. A width of 0
    /// throws.
    /// </summary>
    public void SetIcon(ReadOnlySpan<Color32> pixels, int width)
    {
        // The system's rows run from the top down.
        var rows = new Color32[pixels.Length];
        var height = pixels.Length / width;
        for (var y = 0; y < height; y++)
        {
            pixels.Slice(y * width, width).CopyTo(rows.AsSpan((height - 1 - y) * width));
        }
        // The surface uses this array's memory instead of its own, so the array must stay pinned
        // until the surface is destroyed.
        fixed (Color32* first = rows)
        {
            var surface = SDL_CreateSurfaceFrom(width, height, SDL_PIXELFORMAT_RGBA32, (nint)first, width * sizeof(Color32));
            SDL_SetWindowIcon(_window, surface);
            SDL_DestroySurface(surface);
        }
    }

    public void TakeEvents(int waitMilliseconds = 0)
    {
        SDL_Event e;
        // The wait ends with the first event and takes it from the queue, so it has to be handled
        // here; the loop below wouldn't see it again. With 0 nothing waits.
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
        // Contexts go before the windows they draw to, and the video part goes last, as all of
        // them depend on it.
        _shared?.Dispose();
        SDL_GL_DestroyContext(_context);
        CloseBackstage();
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private void CloseBackstage()
    {
        if (_backstage is not null)
        {
            SDL_DestroyWindow(_backstage);
            _backstage = null;
        }
    }

    private void Take(in SDL_Event e)
    {
        if (e.Type is SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_KEY_DOWN)
        {
            // Not every system tells that one is back. Films and voices would wait for ever.
            App.SetFocus(true);
        }
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                // Closing only asks App to quit. The window itself lives until Dispose.
                App.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOVED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                // Each move is noted at once, because the ordinary place can't be read any more
                // when the window is maximized or full.
                ReadPlace();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                ReadSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                App.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                App.SetFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                App.SetMinimized(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            // A minimized window may come back maximized, so both events end that state.
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                App.SetMinimized(false);
                break;
            case SDL_EventType.SDL_EVENT_DISPLAY_ADDED:
            case SDL_EventType.SDL_EVENT_DISPLAY_REMOVED:
                Display.RaiseChanged();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED:
                AudioOutput.LookSoon();
                break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY:
                App.RaiseLowMemory();
                break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Input.MoveMouse(FromPoints(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                if (e.button.Button == SDLButton.SDL_BUTTON_LEFT)
                {
                    // The pointer moves first, so that the press or release counts at its own
                    // position and not at that of the last motion.
                    Input.MoveMouse(FromPoints(e.button.x, e.button.y));
                    Input.SetMouseButton(e.button.down);
                }
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // Some systems report the wheel reversed and say so. Turning the sign gives both
                // kinds the same direction.
                Input.TurnWheel(e.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -e.wheel.y : e.wheel.y);
                break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                AddFinger(e.tfinger, TouchPhase.Began);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                AddFinger(e.tfinger, TouchPhase.Moved);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                AddFinger(e.tfinger, TouchPhase.Ended);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                AddFinger(e.tfinger, TouchPhase.Canceled);
                break;

            case SDL_EventType.SDL_EVENT_PEN_MOTION:
                Pen.Position = FromPoints(e.pmotion.x, e.pmotion.y);
                break;
            case SDL_EventType.SDL_EVENT_PEN_AXIS:
                MovePen(e.paxis);
                break;
            case SDL_EventType.SDL_EVENT_PEN_PROXIMITY_OUT:
                Pen.Reset();
                break;

            // This case must stand before the general one. The press that switches the screen
            // never reaches Input as a key, and repeats while it is held fall through to the next
            // case, which drops them.
            case SDL_EventType.SDL_EVENT_KEY_DOWN when !e.key.repeat && IsFullscreenKey(e.key):
                IsFullscreen = !IsFullscreen;
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
            case SDL_EventType.SDL_EVENT_KEY_UP:
                var key = KeyOf(e.key.key);
                if (!e.key.repeat && key != Key.None)
                {
                    Input.SetKey(key, e.key.down);
                }
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Type(e.text.GetText() ?? "");
                break;
        }
    }

    /// <summary>
    /// Puts the window where it was last time, moved onto the usable part of the screen it was on.
    /// Without a saved place it takes a first place on the primary screen. If the screen's bounds
    /// can't be read, the window stays as it was created.
    /// </summary>
    private void GoToPlace()
    {
        var known = WindowPlace.Load();
        var place = known ?? default;
        var old = new SDL_Rect { x = place.X, y = place.Y, w = place.Width, h = place.Height };
        SDL_Rect screen;
        if (!SDL_GetDisplayUsableBounds(known is null ? SDL_GetPrimaryDisplay() : SDL_GetDisplayForRect(&old), &screen))
        {
            return;
        }
        _place = known?.MovedOnto(screen.x, screen.y, screen.w, screen.h) ?? WindowPlace.FirstOn(screen.x, screen.y, screen.w, screen.h);
        // The ordinary size and position are set before maximizing or going full, so that the
        // window has somewhere to return to.
        SDL_SetWindowSize(_window, _place.Width, _place.Height);
        SDL_SetWindowPosition(_window, _place.X, _place.Y);
        if (_place.IsMaximized)
        {
            SDL_MaximizeWindow(_window);
        }
        IsFullscreen = _place.IsFullscreen;
    }

    // The place of the window while it isn't full, maximized or hidden: it goes back there.
    private void ReadPlace()
    {
        const SDL_WindowFlags Elsewhere = SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        int x, y, width, height;
        if ((SDL_GetWindowFlags(_window) & Elsewhere) == 0 && SDL_GetWindowPosition(_window, &x, &y) && SDL_GetWindowSize(_window, &width, &height))
        {
            // Both flags are false, since the test above lets only an ordinary window through.
            _place = new WindowPlace(x, y, width, height, false, false);
        }
    }

    /// <summary>
    /// Each event carries one axis, so a tilt in one direction keeps the other part of Lean as it
    /// was.
    /// </summary>
    private static void MovePen(in SDL_PenAxisEvent e)
    {
        switch (e.axis)
        {
            case SDL_PenAxis.SDL_PEN_AXIS_PRESSURE:
                Pen.Pressure = e.value;
                break;
            case SDL_PenAxis.SDL_PEN_AXIS_XTILT:
                Pen.Lean = new Vector2(e.value, Pen.Lean.Y);
                break;
            case SDL_PenAxis.SDL_PEN_AXIS_YTILT:
                Pen.Lean = new Vector2(Pen.Lean.X, e.value);
                break;
        }
    }

    /// <summary>
    /// Lies in native memory, which the garbage collector neither moves nor frees. It is made once
    /// for the static field and kept as long as the program runs.
    /// </summary>
    private static SDL_DialogFileFilter* MakePictureFilter()
    {
        var filter = (SDL_DialogFileFilter*)NativeMemory.Alloc((nuint)sizeof(SDL_DialogFileFilter));
        filter->name = (byte*)Marshal.StringToCoTaskMemUTF8("PNG, JPEG");
        filter->pattern = (byte*)Marshal.StringToCoTaskMemUTF8("png;jpg;jpeg");
        return filter;
    }

    /// <summary>
    /// SDL calls this with the handle from PickPicture. No list at all means an error, and a list
    /// whose first entry is null means that the player chose nothing. Both give the delegate null.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnPicturePicked(nint then, byte** files, int filter)
    {
        var handle = GCHandle.FromIntPtr(then);
        if (files is null)
        {
            EngineLog.Warning($"The system can't ask for a picture: {SDL_GetError()}");
        }
        var file = files is null ? null : Marshal.PtrToStringUTF8((nint)files[0]);
        Guard.Run(() => ((Action<string?>)handle.Target!)(file));
        // Freed only after the call, because the delegate is read from the handle inside it.
        handle.Free();
    }

    private static bool IsFullscreenKey(in SDL_KeyboardEvent e)
        => e.key == SDL_Keycode.SDLK_F11 || (e.key == SDL_Keycode.SDLK_RETURN && (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0);

    /// <summary>
    /// Ranges are mapped by distance: SDLK_C is 2 after SDLK_A and gives Key.A + 2. This needs the
    /// letters, digits and function keys of Key to stand in unbroken order. The keypad's 0 has its
    /// own line because SDL puts it after the 9. Left and right Shift, Control and Alt become one
    /// key each, and unknown codes give None, which Take ignores.
    /// </summary>
    private static Key KeyOf(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.D0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_KP_1 and <= SDL_Keycode.SDLK_KP_9 => Key.D1 + (int)(code - SDL_Keycode.SDLK_KP_1),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        SDL_Keycode.SDLK_KP_0 => Key.D0,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_LSHIFT or SDL_Keycode.SDLK_RSHIFT => Key.Shift,
        SDL_Keycode.SDLK_LCTRL or SDL_Keycode.SDLK_RCTRL => Key.Control,
        SDL_Keycode.SDLK_LALT or SDL_Keycode.SDLK_RALT => Key.Alt,
        _ => Key.None,
    };

    // The system counts from the top and, on fine screens, in points of several pixels.
    private Vector2 FromPoints(float x, float y)
    {
        // With density 2 and Height 1200, the point (50, 100) becomes the pixel (100, 1000).
        var density = SDL_GetWindowPixelDensity(_window);
        return new Vector2(x * density, Height - (y * density));
    }

    /// <summary>
    /// Fingers come as fractions of the window, not in points, so the density plays no part: y 0.25
    /// at Height 800 is 0.75 * 800 = 600 from the bottom.
    /// </summary>
    private void AddFinger(in SDL_TouchFingerEvent e, TouchPhase phase)
        => Input.AddFinger((long)e.fingerID, phase, new Vector2(e.x * Width, (1 - e.y) * Height));

    private void ReadSize()
    {
        int width, height;
        // A size without area is dropped, so after the first good reading Width and Height stay
        // above 0.
        if (SDL_GetWindowSizeInPixels(_window, &width, &height) && width > 0 && height > 0)
        {
            (Width, Height) = (width, height);
        }
    }

    /// <summary>
    /// An attribute stays set for everything made later, so the context in Share gets the version
    /// and profile that the constructor asked for.
    /// </summary>
    private static void Ask(SDL_GLAttr attribute, int value) => SDL_GL_SetAttribute(attribute, value);

    /// <summary>
    /// SDL keeps only its latest error, so this must be called before anything else is asked of
    /// SDL.
    /// </summary>
    private static DeviceException Failure(string what) => new($"{what}: {SDL_GetError()}");
}
