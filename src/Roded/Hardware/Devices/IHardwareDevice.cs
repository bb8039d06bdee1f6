namespace Roded.Hardware.Devices;

/// <summary>Whatever the device has built in or plugged in: its screen, its storage, its speaker.</summary>
public interface IHardwareDevice;
