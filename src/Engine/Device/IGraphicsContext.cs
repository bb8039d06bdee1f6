namespace Engine.Device;

/// <summary>
/// An OpenGL 3.3 core context that belongs to the window. Its framebuffer has 8 bits for each colour, 24 for depth, 8 for
/// the stencil and no multisampling. Only the main thread may use it.
/// </summary>
public interface IGraphicsContext
{
    /// <summary>The address of an OpenGL function by its name; zero when this machine lacks it.</summary>
    nint GetFunction(string name);

    /// <summary>Makes the context current. Needed only after another one was.</summary>
    void MakeCurrent();

    /// <summary>Opens the window. Not before there is a picture: it would stand there black.</summary>
    void Show();

    /// <summary>Shows the framebuffer. Its content is undefined afterwards, so read it before.</summary>
    void Swap();

    /// <summary>
    /// A second context, which knows the same textures, buffers and programs, and which another thread may make current. From then on
    /// only that one may swap. It goes with the window. Null where only one thread may show something.
    /// </summary>
    IGraphicsContext? Share();

    /// <summary>No longer current on this thread.</summary>
    void Leave();
}
