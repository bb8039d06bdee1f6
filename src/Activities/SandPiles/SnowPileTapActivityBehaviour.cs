using Roded.Audio;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Lets the plough clear the pile away with the player's taps.</summary>
public sealed class SnowPileTapActivityBehaviour : WorldObjectBehavior, TapActivityBehaviour.ITapActivity
{
    private const string LOOP_TAG = "ZARQ_KQ_SnowBlower_LOOP";

    private NivkaSnowPlowController m_SnowPlowController;
    private bool m_IsLoopingSFXPlaying;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_SnowPlowController = Pup?.GetCharacterController<NivkaSnowPlowController>();
        IfAlive(m_SnowPlowController)?.ProcessActivityStarted();
        CurrentWorldObject?.GetController<SandPileController>()?.SetWindBlastVFX(false);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        IfAlive(m_SnowPlowController)?.SetAnimationRatio(0);
        IfAlive(m_SnowPlowController)?.ProcessActivityEnded();
        m_SnowPlowController = null;
        StopLoop();
    }

    public void OnTap(float count)
    {
    }

    public void UpdateRatio(float ratio)
    {
        CurrentWorldObject?.GetController<SandPileController>()?.UpdateRatio(ratio);
        IfAlive(m_SnowPlowController)?.SetAnimationRatio(ratio);
        if (ratio > 0 && !m_IsLoopingSFXPlaying)
        {
            m_IsLoopingSFXPlaying = true;
            AudioManager.Instance?.PlayLoopingSFX(LOOP_TAG, "ZARQ_KQ_SnowBlower_START", LOOP_TAG, "ZARQ_KQ_SnowBlower_END", 1, false);
        }
    }

    public void OnComplete() => StopLoop();

    private void StopLoop()
    {
        if (m_IsLoopingSFXPlaying)
        {
            m_IsLoopingSFXPlaying = false;
            AudioManager.Existing?.StopLoopingSFX(LOOP_TAG, false);
        }
    }
}
