/*
 * Passes on what the engine knows about the processor, and keeps nothing itself.
 */
using Engine.Device;

namespace Roded.Hardware.Devices;

public sealed class GenericCpu : ICpu
{
    public int Count => DeviceFacts.ProcessorCount;

    public int Frequency => DeviceFacts.ProcessorFrequency;

    public string Name => DeviceFacts.ProcessorName;
}
