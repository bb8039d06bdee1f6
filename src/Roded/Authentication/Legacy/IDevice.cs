namespace Roded.Authentication.Legacy;

/// <summary>What a device can say itself about whose it is.</summary>
public interface IDevice
{
    bool IsInternal { get; set; }

    string Name { get; }

    /// <summary>Being in our own network counts as well.</summary>
    bool UseNetworkValidation { get; }

    void Log(string message);
}
