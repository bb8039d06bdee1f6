using Engine.Device;
using Engine.Objects;
using Roded.Initialization;
using Roded.Services;

namespace Roded.Authentication;

/// <summary>How our own test devices are known. Without these nobody's is one.</summary>
public sealed class AuthenticationSettings : ModuleSettings
{
    /// <summary>A program that only they have.</summary>
    [Authored]
    private string _internalProgram = "";

    [Authored]
    private string _signedText = "";

    /// <summary>Of the key that signs it, as XML.</summary>
    [Authored]
    private string _publicKey = "";

    /// <summary>Has a file that only our own network can fetch.</summary>
    [Authored]
    private string _internalHost = "";

    /// <summary>Of its certificate, in hexadecimal digits.</summary>
    [Authored]
    private string _internalHostKey = "";

    public string InternalProgram => _internalProgram;

    public string SignedText => _signedText;

    public string PublicKey => _publicKey;

    public string InternalHost => _internalHost;

    public string InternalHostKey => _internalHostKey;
}

/// <summary>From here on it is known whether this is one of our own test devices.</summary>
public sealed class AuthenticationInitializer : ModuleInitializer<AuthenticationSettings>
{
    /// <summary>Null on a system that nobody wrote one for.</summary>
    public static IAuthenticationService CreateService(RuntimePlatform platform) => platform switch
    {
        RuntimePlatform.Android => new AndroidInternalAppAuthenticationService(),
        RuntimePlatform.OSXEditor or RuntimePlatform.WindowsEditor or RuntimePlatform.LinuxEditor => new AuthenticationService(),
        _ => null,
    };

    protected override void InitializeModule()
    {
        if (CreateService(DeviceFacts.Platform) is not { } service)
        {
            Fail($"there is no service for {DeviceFacts.Platform}");
            return;
        }
        service.Refresh();
        CoreServices.Set(service);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IAuthenticationService>(out _);
}
