namespace Engine.Device;

/// <summary>
/// What the drawing layer draws into: an OpenGL 3.3 core context that belongs to the window. Its own picture has 8 bits
/// a colour, 24 bits of depth, 8 of stencil and no multisampling. Only the main thread may use it.
/// </summary>
public interface IGraphicsContext
{
    /// <summary>The address of an OpenGL function by its name; zero when this machine lacks it.</summary>
    nint GetFunction(string name);

    /// <summary>It is current from the start; call this after another context was.</summary>
    void MakeCurrent();

    /// <summary>Opens the window. Not before there is a picture: it would stand there black.</summary>
    void Show();

    /// <summary>Shows what was drawn. The window's own picture is undefined afterwards: read it back before.</summary>
    void Swap();

    /// <summary>
    /// A second context, which knows the same textures, buffers and programs, and which another thread may make current. From then on
    /// only that one may swap. It goes with the window. Null where only one thread may show something.
    /// </summary>
    IGraphicsContext? Share();

    /// <summary>No longer current on this thread.</summary>
    void Leave();
}
