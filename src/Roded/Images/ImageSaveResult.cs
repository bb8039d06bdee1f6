namespace Roded.Images;

public enum ImageSaveResult
{
    Success = 0,
    Failure = 1,
}

/// <summary>Whether the device lets the game use its pictures.</summary>
public enum ImageAuthorizationStatus
{
    NotDetermined = 0,
    Restricted = 1,
    Denied = 2,
    Authorized = 3,
}
