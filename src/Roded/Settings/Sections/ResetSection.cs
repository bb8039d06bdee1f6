using Engine.Objects;
using Roded.UI;

namespace Roded.Settings;

/// <summary>Forgets everything, where the game says what that means.</summary>
public sealed class ResetSection : SettingsSection
{
    [Authored]
    private ZUIButton _resetButton;

    protected override void RegisterDelegates()
    {
        base.RegisterDelegates();
        _resetButton.Released += OnResetButtonReleased;
    }

    protected override void UnregisterDelegates()
    {
        base.UnregisterDelegates();
        _resetButton.Released -= OnResetButtonReleased;
    }

    protected override bool IsSectionEnabled() => base.IsSectionEnabled() && SettingsConfiguration.ResetHandler is not null;

    private static void OnResetButtonReleased(IZUIButton button) => SettingsConfiguration.ResetHandler?.ShowConfirmationPrompt();
}
