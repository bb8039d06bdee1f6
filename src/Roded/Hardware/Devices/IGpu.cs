using Engine.Drawing;

namespace Roded.Hardware.Devices;

/// <summary>The graphics card.</summary>
public interface IGpu : IHardwareDevice
{
    /// <summary>0 when nobody knows.</summary>
    int ID { get; }

    bool IsMultiThreaded { get; }

    /// <summary>In megabytes; 0 when nobody knows.</summary>
    int MemorySize { get; }

    string Name { get; }

    /// <summary>The version of its shaders: 40 stands for OpenGL 3.3.</summary>
    int ShaderLevel { get; }

    GraphicsDeviceType Type { get; }

    bool UvStartsAtTop { get; }

    string Vendor { get; }

    /// <summary>0 when nobody knows.</summary>
    int VendorID { get; }

    string Version { get; }
}
