using Roded.Initialization;
using Roded.Services;

namespace Roded.Authentication.Legacy;

/// <summary>Offers the older service, which does nothing until it is asked.</summary>
public sealed class AuthenticationInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        CoreServices.Set<IAuthenticationService>(new AuthenticationService());
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IAuthenticationService>(out _);
}
