using Roded.Patterns;

namespace ZARQ.Utilities;

/// <summary>The reactions to the back key in the town and in the screens above it.</summary>
public class SandboxBackButtonService : AndroidBackButtonService
{
    /// <summary>Held while a film or an animation plays that must not be interrupted.</summary>
    public Holds BackButtonOff { get; } = new();

    /// <summary>Switched on it is one hold more, which only switching it off again gives back.</summary>
    public bool ForceIgnoreBackButton
    {
        get => BackButtonOff.IsHeld;
        set => BackButtonOff.Set(this, value);
    }

    protected override void PopulateActions()
        => m_Actions.AddRange(
        [
            new IgnoreBackButtonAction(this),
            new MotoRaceBackButtonAction(),
            new PauseMenuAction(),
            new CancelInteractionAction(),
            new ContentReleaseBackButtonAction(),
            new WorldMapPopupAction(),
            new CharacterTrayPopupAction(),
            new ExitSandboxAction(),
            new DefaultCloseAction(),
        ]);
}
