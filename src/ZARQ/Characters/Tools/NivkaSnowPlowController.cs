using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Nivka's plough, which pushes snow aside as far as the player has tapped.</summary>
public sealed class NivkaSnowPlowController : BaseCharacterController
{
    private const string ANIMATOR_RATIO_FLOAT_KEY = "Blend";
    private const string TRUNK_OPEN_ANIM_TRIGGER = "Open";
    private const string TRUNK_CLOSE_ANIM_TRIGGER = "Close";

    [Authored, Needed]
    private AnimationController m_SnowArmsAnimationController;

    [Authored, Needed]
    private AnimationController m_SnowPlowFXAnimationController;

    [Authored, Needed]
    private AnimationController m_TruckDoorAnimationController;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_SnowArmsAnimationController.Initialize(null);
        m_SnowPlowFXAnimationController.Initialize(null);
        SetAnimationRatio(0);
    }

    public override void Dispose()
    {
        base.Dispose();
        m_SnowArmsAnimationController.Dispose();
        m_SnowPlowFXAnimationController.Dispose();
    }

    /// <param name="ratio">0 to 1.</param>
    public void SetAnimationRatio(float ratio)
    {
        m_SnowArmsAnimationController.SetFloat(ANIMATOR_RATIO_FLOAT_KEY, ratio);
        m_SnowPlowFXAnimationController.SetFloat(ANIMATOR_RATIO_FLOAT_KEY, ratio);
    }

    public void ProcessActivityStarted()
    {
        m_TruckDoorAnimationController.SetTrigger(TRUNK_OPEN_ANIM_TRIGGER);
        m_Character.GetCharacterController<NivkaPickupController>()?.SetRenderersEnabled(false);
    }

    public void ProcessActivityEnded() => m_TruckDoorAnimationController.SetTrigger(TRUNK_CLOSE_ANIM_TRIGGER);
}
