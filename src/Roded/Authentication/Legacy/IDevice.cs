namespace Roded.Authentication.Legacy;

/// <summary>Tells whether a device is one of our own.</summary>
public interface IDevice
{
    bool IsInternal { get; set; }

    string Name { get; }

    /// <summary>Being in our own network counts as well.</summary>
    bool UseNetworkValidation { get; }

    void Log(string message);
}
