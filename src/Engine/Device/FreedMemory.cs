using System.Runtime.InteropServices;

namespace Engine.Device;

/// <summary>Controls how native libraries return their unused memory.</summary>
internal static unsafe class FreedMemory
{
    // The names that the system's C library gives to its settings.
    private const int TrimThreshold = -1;
    private const int TopPad = -2;
    private const int MapThreshold = -3;

    /// <summary>
    /// Lets them keep it for the next time instead of giving it back at once: a picture drawn by the processor asks for the
    /// same again thousands of times, and the system would clean each page anew. Does nothing where it can't.
    /// </summary>
    public static void Keep()
    {
        if (NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, "mallopt", out var address))
        {
            var set = (delegate* unmanaged<int, int, int>)address;
            set(TrimThreshold, 256 << 20);
            set(MapThreshold, 32 << 20);
            set(TopPad, 16 << 20);
        }
    }
}
