/*
 * Creates the localization service from the authored fonts and registers it with CoreServices,
 * which is also where IsModuleInitialized looks to tell whether the module is done.
 */
using System.Collections.Generic;
using Engine.Objects;
using Roded.Initialization;
using Roded.Localization.Assets;
using Roded.Services;

namespace Roded.Localization.Initialization;

public sealed class LocalizationSettings : ModuleSettings
{
    [Authored]
    private List<LocalizedFont> _fonts = [];

    public IReadOnlyList<LocalizedFont> Fonts => _fonts;
}

/// <summary>From here on the game speaks the player's language.</summary>
public sealed class LocalizationInitializer : ModuleInitializer<LocalizationSettings>
{
    protected override void InitializeModule()
    {
        // Registered before success is reported, so the service can be looked up by the time
        // OnSuccess runs.
        CoreServices.Set<ILocalizationService>(new LocalizationService(Settings.Fonts));
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<ILocalizationService>(out _);
}
