using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>Names of the graphics card that nobody uses any more. The collector finds them; only the main thread may delete them.</summary>
internal static class Garbage
{
    public enum Kind
    {
        Buffer,
        VertexArray,
        Texture,
        Frame,
        FrameBuffer,
    }

    private static readonly ConcurrentQueue<(Kind Kind, uint Name, int Context)> s_waiting = new();

    /// <summary>
    /// The number of the current graphics context in this process. A new context uses the same names for other objects, so
    /// objects of an earlier one must never be deleted: they were released with their context.
    /// </summary>
    public static int Context { get; private set; }

    public static void BeginContext()
    {
        Context++;
        s_waiting.Clear();
        GlStock.Forget();
    }

    /// <param name="context">The one that was open when the name was made.</param>
    public static void Leave(Kind kind, uint name, int context)
    {
        if (name != 0)
        {
            s_waiting.Enqueue((kind, name, context));
        }
    }

    public static void Collect(GL gl)
    {
        while (s_waiting.TryDequeue(out var item))
        {
            if (item.Context != Context)
            {
                continue;
            }
            switch (item.Kind)
            {
                case Kind.Buffer:
                    gl.DeleteBuffer(item.Name);
                    break;
                case Kind.VertexArray:
                    gl.DeleteVertexArray(item.Name);
                    break;
                case Kind.Texture:
                    gl.DeleteTexture(item.Name);
                    break;
                case Kind.Frame:
                    gl.DeleteFramebuffer(item.Name);
                    break;
                case Kind.FrameBuffer:
                    gl.DeleteRenderbuffer(item.Name);
                    break;
            }
        }
    }
}
