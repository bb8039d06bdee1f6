using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The winch under Lirra's helicopter, with a line that swings.</summary>
public class LirraWinchPickupController : WinchPickupController
{
    [Authored]
    private string m_ExtendPickupToolEvent = "";

    [Authored]
    private string m_RetractPickupToolEvent = "";

    [Authored]
    private bool m_ShowWinchOnlyWhenToolExtended;

    [Authored]
    private LirraWinchGravity m_WinchGravity;

    // A thing hangs from the hook.
    private bool m_UpdateSwingController;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        IfAlive(m_WinchGravity)?.Initialize();
        if (m_ShowWinchOnlyWhenToolExtended && IsReal(m_ExtendPickupToolEvent))
        {
            WinchObject?.SetActive(false);
        }
    }

    public override void Dispose()
    {
        ResetTool();
        base.Dispose();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        var swings = AreSlotsFull && m_UpdateSwingController;
        IfAlive(m_WinchGravity)?.UpdateController(deltaTime, swings);
        if (swings)
        {
            UpdateWinchPosition();
        }
    }

    /// <summary>The line swings also when nothing hangs from it.</summary>
    public void SetAlwaysAnimate(bool alwaysAnimate) => m_WinchGravity.AlwaysAnimate = alwaysAnimate;

    protected override void DoCharacterPickupSequence(bool animateToAnchor)
    {
        WinchGoToObject();
        m_Character.GetCharacterController<LirraLowerHelicopterController>()?.RaiseCharacter();
    }

    protected override void WinchGoToObject()
    {
        if (!IsReal(m_ExtendPickupToolEvent))
        {
            base.WinchGoToObject();
            return;
        }
        ShowWithTool(true);
        ResetTool();
        m_Character.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(m_ExtendPickupToolEvent, base.WinchGoToObject);
    }

    protected override void DoOnComplete()
    {
        base.DoOnComplete();
        m_UpdateSwingController |= AreSlotsFull;
    }

    protected override void RetractWinch()
    {
        base.RetractWinch();
        m_UpdateSwingController = false;
    }

    protected override void OnRetractWinchCompleted()
    {
        base.OnRetractWinchCompleted();
        if (IsReal(m_ExtendPickupToolEvent) && Alive(m_Character))
        {
            ResetTool();
            m_Character.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(m_RetractPickupToolEvent, () => ShowWithTool(false));
        }
    }

    private void ShowWithTool(bool isShown)
    {
        if (m_ShowWinchOnlyWhenToolExtended)
        {
            WinchObject?.SetActive(isShown);
        }
    }

    private void ResetTool()
    {
        ResetAnimations(m_ExtendPickupToolEvent);
        ResetAnimations(m_RetractPickupToolEvent);
    }
}
