using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>Sits beside the mixer's animator and hears from its clips how far the drink is.</summary>
public class SmoothieMixerAnimationListener : SceneComponent, ISpeaker
{
    private const string MessVO = nameof(eVoiceOverData.ZONE_MAINSTREET_SMOOTHIEMACHINE_RESULT_MESS);

    [Authored, Needed]
    private SmoothieDogBowlController m_DogBowlController;

    [Authored, Needed]
    private SmoothieMixerController m_MixerController;

    public void OnSecondFruitMixed() => m_MixerController.TryStartBlending();

    public void OnSpawnLiquidObjectStarted() => m_DogBowlController.SetupForShowAnimation();

    public void OnSpawnLiquidObjectEnded()
    {
        m_DogBowlController.OnSpawnAnimationDone();
        m_MixerController.OnMixingDone();
    }

    public void StartFruitPuddleSpawnSequence()
    {
        m_MixerController.StartFruitPuddleSequence();
        VOController.PlayVoiceOver(MessVO);
    }

    public void OnExplosionDone() => m_MixerController.OnMixingDone();
}
