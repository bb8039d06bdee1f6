using Engine.Drawing;

namespace Roded.Hardware.Devices;

/// <summary>What draws the picture.</summary>
public interface IGpu : IHardwareDevice
{
    /// <summary>0 when nobody knows.</summary>
    int ID { get; }

    bool IsMultiThreaded { get; }

    /// <summary>In megabytes; 0 when nobody knows.</summary>
    int MemorySize { get; }

    string Name { get; }

    /// <summary>What its shaders can do: 40 is what OpenGL 3.3 can.</summary>
    int ShaderLevel { get; }

    GraphicsDeviceType Type { get; }

    bool UvStartsAtTop { get; }

    string Vendor { get; }

    /// <summary>0 when nobody knows.</summary>
    int VendorID { get; }

    string Version { get; }
}
