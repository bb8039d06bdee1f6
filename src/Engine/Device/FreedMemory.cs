using System;
using System.Runtime.InteropServices;

namespace Engine.Device;

/// <summary>What libraries outside of the runtime do with memory that they no longer need.</summary>
internal static unsafe class FreedMemory
{
    // The names that the system's C library gives to its settings.
    private const int TrimThreshold = -1;
    private const int TopPad = -2;
    private const int MapThreshold = -3;

    // As the system names it.
    private const int HugePages = 14;

    // What a picture of the town with all its textures needs, and some more. Memory that nobody uses costs nothing.
    private const int Room = 512 << 20;

    /// <summary>
    /// Lets them keep it for the next time instead of giving it back at once: a picture drawn by the processor asks for the
    /// same again thousands of times, and the system would clean each page anew. Does nothing where it can't.
    /// </summary>
    public static void Keep()
    {
        if (NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, "mallopt", out var address))
        {
            var set = (delegate* unmanaged<int, int, int>)address;
            // The free room itself must not seem too much.
            set(TrimThreshold, Room * 2);
            set(MapThreshold, 32 << 20);
            set(TopPad, Room);
            UseHugePages(library);
            set(TopPad, 16 << 20);
        }
    }

    // The processor finds its way about in few large pages sooner than in many small ones. That is for the system to say before they are used.
    private static void UseHugePages(nint library)
    {
        var allocate = (delegate* unmanaged<nint, nint>)NativeLibrary.GetExport(library, "malloc");
        var free = (delegate* unmanaged<nint, void>)NativeLibrary.GetExport(library, "free");
        var advise = (delegate* unmanaged<nint, nint, int, int>)NativeLibrary.GetExport(library, "madvise");
        // Too large for what is left, so that the memory grows by all the room at once.
        var block = allocate(24 << 20);
        if (block != 0)
        {
            var page = Environment.SystemPageSize;
            advise((block + page - 1) / page * page, Room, HugePages);
            free(block);
        }
    }
}
