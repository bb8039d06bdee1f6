using System;
using System.Buffers;
using System.Runtime.InteropServices;

namespace Engine.Sound;

/// <summary>
/// Memory for samples that isn't managed by .NET: to allocate as much as music needs there would set off a garbage collection, for
/// which a frame has to wait. It is freed with its last owner, so whoever works on a span of it must keep the clip or its memory.
/// </summary>
internal sealed unsafe class SampleRoom(int count) : MemoryManager<short>
{
    private readonly Block _block = new(count);

    private sealed class Block(int count)
    {
        public short* First { get; } = (short*)NativeMemory.Alloc((nuint)count, sizeof(short));

        ~Block() => NativeMemory.Free(First);
    }

    public override Span<short> GetSpan() => new(_block.First, count);

    public override MemoryHandle Pin(int elementIndex = 0) => new(_block.First + elementIndex, pinnable: this);

    public override void Unpin()
    {
    }

    protected override void Dispose(bool disposing)
    {
    }
}
