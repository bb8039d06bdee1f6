namespace Roded.Hardware;

/// <summary>The parts of the device for which the system asks the player. The plug-in gets these numbers.</summary>
public enum PermissionMediaType
{
    Camera = 0,
    Mic = 1,
    Contacts = 2,
    Location = 3,
    Phone = 4,
    Sensors = 5,
    Sms = 6,
    Storage = 7,
    Photo = 8,
}

/// <summary>The numbers are saved.</summary>
public enum PermissionStatusType
{
    Unrestricted = -1,
    Unknown = 0,
    Granted = 1,
    Denied = 2,
    Restricted = 3,
}
