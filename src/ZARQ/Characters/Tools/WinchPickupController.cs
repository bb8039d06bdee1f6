using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>A hook on a line that flies to a thing and drags it back, or stays fastened to it.</summary>
public class WinchPickupController : BasePickupController
{
    /// <summary>Seconds that the hook takes for each of its ways.</summary>
    public const float SEQUENCE_DURATION = 0.25f;

    public const float HOOK_OUT_SIZE_MULTIPLIER = 2;

    public const string DefaultDropSFX = "ZARQ_Spec_WinchDrop";

    /// <summary>Said when the hook flies.</summary>
    [Authored]
    protected string m_WinchVO;

    [Authored]
    protected float m_HookOutSizeMultiplier = HOOK_OUT_SIZE_MULTIPLIER;

    [Authored]
    protected bool m_RetractWinchOnPickup = true;

    // In degrees, stowed and flying.
    [Authored]
    protected Vector3 m_WinchRotationAtEase;

    [Authored]
    protected Vector3 m_WinchRotationActive = new(0, 270, 0);

    [Authored]
    protected LineRenderer m_LineRenderer;

    [Authored]
    protected Transform m_WinchObject;

    /// <summary>The hook can be seen when it is stowed, too.</summary>
    [Authored]
    protected bool m_AlwaysKeepWinchVisual = true;

    [Authored]
    protected bool m_UseAnimationForWinch;

    [Authored]
    protected string m_OpenEvent = "";

    [Authored]
    protected string m_CloseEvent = "";

    [Authored]
    protected bool _skipSfx;

    [Authored]
    protected string _winchGrabOverrideSFX;

    [Authored]
    protected string _winchDropOverrideSFX;

    [AliveOrNull]
    public SceneObject WinchObject => IfAlive(m_WinchObject)?.SceneObject;

    protected virtual void WinchGoToObject()
    {
    }

    protected virtual void PlayPickupSFX()
    {
    }

    protected virtual void PlayAttachSFX()
    {
    }

    protected virtual void UpdateWinchPosition()
    {
    }

    protected virtual void DoOnComplete()
    {
    }

    protected virtual void RetractWinch()
    {
    }

    protected virtual void OnRetractWinchCompleted()
    {
    }

    protected virtual void ResetAnimations(eAnimationEvent animationEvent)
    {
    }
}
