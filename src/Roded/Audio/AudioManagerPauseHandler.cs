using Roded.Pausing;

namespace Roded.Audio;

/// <summary>Holds effects and spoken lines while the game is paused. The music goes on.</summary>
public sealed class AudioManagerPauseHandler : PausableBehaviour
{
    private AudioManager _audioManager;

    protected override void OnCreated() => _audioManager = GetComponent<AudioManager>();

    protected override void OnPaused()
    {
        if (Alive(_audioManager))
        {
            _audioManager.PauseSFX();
            _audioManager.PauseAllLoopingSFX();
            _audioManager.PauseVOSFX();
        }
    }

    protected override void OnResumed()
    {
        if (Alive(_audioManager))
        {
            _audioManager.ResumeSFX();
            _audioManager.ResumeAllLoopingSFX();
            _audioManager.ResumeVOSFX();
        }
    }
}
