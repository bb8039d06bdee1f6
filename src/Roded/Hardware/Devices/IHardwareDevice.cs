namespace Roded.Hardware.Devices;

/// <summary>A part of the device, such as its screen, its storage or its loudspeaker.</summary>
public interface IHardwareDevice;
