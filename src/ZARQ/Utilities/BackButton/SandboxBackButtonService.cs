namespace ZARQ.Utilities;

/// <summary>The back key in the town, and in what opens above it.</summary>
public class SandboxBackButtonService : AndroidBackButtonService
{
    /// <summary>While something plays that must not be interrupted.</summary>
    public bool ForceIgnoreBackButton { get; set; }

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
