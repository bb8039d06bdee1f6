using Roded.Audio;
using ZARQ.Characters;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup's propellers blow the pile away with the player's taps.</summary>
public class SandPileWindBlastBehaviour : TapActivityBehaviour
{
    private const string LOOP_TAG = "ZARQ_Spec_PropBlow_LOOP";

    private PropellersController m_PropellersController;
    private AudioSequenceController m_FanAudioController;
    private bool m_IsLoopingSFXPlaying;

    public SandPileWindBlastBehaviour() => m_TotalTapCount = 10;

    [Engine.Objects.AliveOrNull]
    private SandPileController Pile => CurrentWorldObject?.GetController<SandPileController>();

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_PropellersController = Pup?.GetCharacterController<PropellersController>();
        m_FanAudioController = Pup?.GetCharacterController<AudioSequenceController>();
        Pile?.SetWindBlastVFX(true);
    }

    public override void DeactivateBehavior()
    {
        // A pile that wasn't blown away altogether is whole again.
        base.DeactivateBehavior();
        StopWind();
    }

    protected override void OnTapUIButtonFired(UIHandler handler)
    {
        base.OnTapUIButtonFired(handler);
        IfAlive(m_PropellersController)?.PlayTapPropellerSFX();
    }

    protected override void UpdateRatio(float ratio)
    {
        base.UpdateRatio(ratio);
        Pile?.UpdateRatio(ratio);
        IfAlive(m_PropellersController)?.UpdateVFXRatio(ratio);
        IfAlive(m_PropellersController)?.SetTargetSpeedRatioOverride(ratio > 0 ? ratio : -1);
        IfAlive(m_FanAudioController)?.UpdateAudioClipRatio(ratio);
        if (ratio > 0 && !m_IsLoopingSFXPlaying)
        {
            m_IsLoopingSFXPlaying = true;
            AudioManager.Instance?.PlayLoopingSFX(LOOP_TAG, "ZARQ_Spec_PropBlow_START", LOOP_TAG, "ZARQ_Spec_PropBlow_END", 1, false);
        }
        else if (ratio == 0)
        {
            StopLoop();
        }
    }

    protected override void OnComplete()
    {
        StopWind();
        base.OnComplete();
    }

    private void StopWind()
    {
        Pile?.SetWindBlastVFX(false);
        IfAlive(m_PropellersController)?.StopVFX();
        IfAlive(m_PropellersController)?.SetTargetSpeedRatioOverride(-1);
        IfAlive(m_FanAudioController)?.StopAudio(true);
        StopLoop();
    }

    private void StopLoop()
    {
        if (m_IsLoopingSFXPlaying)
        {
            m_IsLoopingSFXPlaying = false;
            AudioManager.Existing?.StopLoopingSFX(LOOP_TAG, false);
        }
    }
}
