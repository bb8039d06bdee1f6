/*
 * Presents to the player's window from another thread: SdlWindow.Share builds it around a context
 * that shares objects with the main one, and Dispose destroys that context but leaves the window
 * to SdlWindow.
 */
using System;
using SDL;
using static SDL.SDL3;

namespace Engine.Device;

/// <summary>A second context, for the thread that has the window.</summary>
internal sealed unsafe class SdlContext(SDL_Window* window, SDL_GLContextState* context) : IGraphicsContext, IDisposable
{
    public nint GetFunction(string name) => SDL_GL_GetProcAddress(name);

    public void MakeCurrent() => SDL_GL_MakeCurrent(window, context);

    public void Show()
    {
    }

    public void Swap() => SDL_GL_SwapWindow(window);

    public IGraphicsContext? Share() => null;

    public void Leave() => SDL_GL_MakeCurrent(null, null);

    public void Dispose() => SDL_GL_DestroyContext(context);
}
