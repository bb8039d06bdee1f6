/*
 * Passes on the card's name, vendor, type and version from the engine. The other answers are
 * constants that don't depend on the card: the zeros mean unknown.
 */
using Engine.Drawing;

namespace Roded.Hardware.Devices;

public sealed class GenericGpu : IGpu
{
    public int ID => 0;

    public bool IsMultiThreaded => false;

    public int MemorySize => 0;

    public string Name => GraphicsFacts.Name;

    public int ShaderLevel => 40;

    public GraphicsDeviceType Type => GraphicsFacts.Type;

    public bool UvStartsAtTop => false;

    public string Vendor => GraphicsFacts.Vendor;

    public int VendorID => 0;

    public string Version => GraphicsFacts.Version;
}
