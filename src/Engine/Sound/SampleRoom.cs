using System;
using System.Buffers;
using System.Runtime.InteropServices;

namespace Engine.Sound;

/// <summary>
/// Room for so many samples beside the memory that is collected: asking that for as much as music needs sets off a collection,
/// for which a frame has to wait. It goes with its last owner, so whoever works on a span of it keeps the clip or its memory.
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
