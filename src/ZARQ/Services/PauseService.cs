using Roded.Audio;
using Roded.Flow;
using Roded.Pausing;
using ZARQ.Flow;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Services.Core;

/// <summary>Pauses the game with its sounds, and opens the pause menu that fits.</summary>
public class PauseService : IService
{
    private SandboxModeGameEvent.SandboxMode _currentGameMode = SandboxModeGameEvent.SandboxMode.Sandbox;

    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.PAUSE;

    private bool IsInStadiumRace
        => _currentGameMode == SandboxModeGameEvent.SandboxMode.Racing && Locator.Get<SandboxAreaService>()?.CurrentWorldType == World.BRUMBO;

    public void PauseGame()
    {
        PauseManager.Instance.Pause();
        // Not only its sound: a line that stands still would otherwise end, and the next one begin, beneath the menu.
        VOController.PauseVOs();
        if (AudioManager.Instance is { } audio)
        {
            audio.PauseSFX();
            audio.PauseVOSFX();
            audio.PauseAllLoopingSFX();
        }
    }

    public void ResumeGame()
    {
        PauseManager.Instance.Resume();
        VOController.ResumeVOs();
        if (AudioManager.Existing is { } audio)
        {
            audio.ResumeSFX();
            audio.ResumeVOSFX();
            audio.ResumeAllLoopingSFX();
        }
    }

    public void GoToPauseMenu()
    {
        var wasPaused = PauseManager.Instance.IsPaused;
        PauseGame();
        var isOpening = FlowManager.Existing?.TriggerAction(IsInStadiumRace ? FlowConstants.FlowActions.GO_TO_MOTO_RACE_PAUSE_MENU : FlowConstants.FlowActions.GO_TO_PAUSE_MENU) == true;
        if (!isOpening && !wasPaused)
        {
            // A busy flow drops it, and nobody could end a pause without its menu. At a second tap the menu is on its way.
            ResumeGame();
        }
    }

    public void Initialize()
    {
        _currentGameMode = SandboxModeGameEvent.SandboxMode.Sandbox;
        GameEventDispatcher.AddEventHandler<SandboxModeGameEvent>(OnSandboxModeChanged);
    }

    public void Dispose() => GameEventDispatcher.RemoveEventHandler<SandboxModeGameEvent>(OnSandboxModeChanged);

    private void OnSandboxModeChanged(SandboxModeGameEvent changed) => _currentGameMode = changed.NewSandboxMode;
}
