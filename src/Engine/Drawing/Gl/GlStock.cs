using System.Threading;

namespace Engine.Drawing.Gl;

/// <summary>
/// Counts what vertices and their order take on the graphics card, and what of that is new in a picture. Two threads draw. The texture
/// with the vertices of all meshes that don't change counts as a buffer, too.
/// </summary>
internal static class GlStock
{
    private static int s_buffers;
    private static long s_bytes;
    private static int s_newVertices;
    private static long s_newVertexBytes;
    private static int s_newIndices;
    private static long s_newIndexBytes;

    public static (int Count, long Bytes) Buffers => (Volatile.Read(ref s_buffers), Volatile.Read(ref s_bytes));

    public static (int Count, long Bytes) NewVertices => (Volatile.Read(ref s_newVertices), Volatile.Read(ref s_newVertexBytes));

    public static (int Count, long Bytes) NewIndices => (Volatile.Read(ref s_newIndices), Volatile.Read(ref s_newIndexBytes));

    /// <param name="size">What the buffer took so far; 0 for a new one.</param>
    /// <param name="bytes">0 for one that is gone.</param>
    public static void Resize(ref long size, long bytes)
    {
        Interlocked.Add(ref s_buffers, (bytes > 0 ? 1 : 0) - (size > 0 ? 1 : 0));
        Interlocked.Add(ref s_bytes, bytes - size);
        size = bytes;
    }

    public static void AddVertices(long bytes)
    {
        Interlocked.Increment(ref s_newVertices);
        Interlocked.Add(ref s_newVertexBytes, bytes);
    }

    public static void AddIndices(long bytes)
    {
        Interlocked.Increment(ref s_newIndices);
        Interlocked.Add(ref s_newIndexBytes, bytes);
    }

    public static void BeginPicture() => (s_newVertices, s_newVertexBytes, s_newIndices, s_newIndexBytes) = (0, 0, 0, 0);

    /// <summary>Everything is gone with its context.</summary>
    public static void Forget() => (s_buffers, s_bytes) = (0, 0);
}
