using Roded.Audio;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

/// <summary>The captain didn't expect anybody at his bath. When he has said so, Lirra says that she is sorry.</summary>
public sealed class KelpinCameoBehaviour : WorldObjectBehavior
{
    private const string Startled = "ZARQ_QELT_KelpinCameo";
    private const string Sorry = "QELT_LIRRA_SURPRISE_KELPIN_KESTAN";

    private readonly ManualUpdateTimer m_SFXTimer = new(0) { IsHandlingPauseManager = true };

    public KelpinCameoBehaviour() => Run(m_SFXTimer, OnSFXTimerDone);

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (AudioManager.Existing is { } audio && audio.LoadSFXClip(Startled, false) is { } clip)
        {
            audio.PlaySFX(clip);
            m_SFXTimer.Start(clip.Length);
        }
    }

    private void OnSFXTimerDone() => VOController.PlayVoiceOver(Sorry);
}
