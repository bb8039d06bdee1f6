using Roded.Initialization;
using Roded.Services;

namespace Roded.Authentication.Legacy;

/// <summary>Offers the older service; it does not look anywhere before somebody asks it to.</summary>
public sealed class AuthenticationInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        CoreServices.Set<IAuthenticationService>(new AuthenticationService());
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IAuthenticationService>(out _);
}
