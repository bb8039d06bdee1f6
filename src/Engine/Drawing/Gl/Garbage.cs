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
    }

    private static readonly ConcurrentQueue<(Kind, uint)> s_waiting = new();

    public static void Leave(Kind kind, uint name)
    {
        if (name != 0)
        {
            s_waiting.Enqueue((kind, name));
        }
    }

    public static void Collect(GL gl)
    {
        while (s_waiting.TryDequeue(out var item))
        {
            switch (item.Item1)
            {
                case Kind.Buffer:
                    gl.DeleteBuffer(item.Item2);
                    break;
                case Kind.VertexArray:
                    gl.DeleteVertexArray(item.Item2);
                    break;
                default:
                    gl.DeleteTexture(item.Item2);
                    break;
            }
        }
    }
}
