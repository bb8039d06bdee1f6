using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Nivka's plough, which pushes snow aside as far as the player has tapped.</summary>
public class NivkaSnowPlowController : BaseCharacterController
{
    protected const string ANIMATOR_RATIO_FLOAT_KEY = "Blend";
    protected const string TRUNK_OPEN_ANIM_TRIGGER = "Open";
    protected const string TRUNK_CLOSE_ANIM_TRIGGER = "Close";

    [Authored]
    protected AnimationController m_SnowArmsAnimationController;

    [Authored]
    protected AnimationController m_SnowPlowFXAnimationController;

    [Authored]
    protected AnimationController m_TruckDoorAnimationController;

    /// <param name="ratio">0 to 1.</param>
    public void SetAnimationRatio(float ratio)
    {
    }

    public void ProcessActivityStarted()
    {
    }

    public void ProcessActivityEnded()
    {
    }
}
