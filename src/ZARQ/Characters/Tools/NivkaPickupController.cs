using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Nivka's claw: it comes out of the trunk and takes things along.</summary>
public sealed class NivkaPickupController : BasePickupController
{
    private const string TRUNK_OPEN_ANIM_TRIGGER = "Open";
    private const string TRUNK_CLOSE_ANIM_TRIGGER = "Close";
    private const string CLAW_SHOW_ANIM_TRIGGER = "Show";
    private const string CLAW_HIDE_ANIM_TRIGGER = "Hide";
    private const string CLAW_SHOW_ANIM_STATE_ID = "ClawShow";

    [Authored, Needed]
    private AnimationController m_TrunkDoorAnimationController;

    [Authored, Needed]
    private AnimationController m_ClawAnimationController;

    [Authored]
    private List<Renderer> m_Renderers = [];

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_TrunkDoorAnimationController.Initialize(null);
        m_ClawAnimationController.Initialize(null);
    }

    public override void Dispose()
    {
        base.Dispose();
        m_ClawAnimationController.OnAnimationExited -= OnClawAnimationExited;
        m_TrunkDoorAnimationController.Dispose();
        m_ClawAnimationController.Dispose();
    }

    public override void TryDropItem(params KeyValuePair<string, object>[] optionalParameters)
    {
        var wasCarrying = AreSlotsFull;
        base.TryDropItem(optionalParameters);
        StowClaw(wasCarrying);
    }

    public override void ReleaseObjectWithoutDrop(bool sendEvent, params KeyValuePair<string, object>[] optionalParameters)
    {
        var wasCarrying = AreSlotsFull;
        base.ReleaseObjectWithoutDrop(sendEvent, optionalParameters);
        StowClaw(wasCarrying);
    }

    public void SetRenderersEnabled(bool isEnabled) => m_Renderers.ForEach(renderer => renderer.ComponentEnabled = isEnabled);

    /// <summary>The claw comes out first.</summary>
    protected override void DoCharacterPickupSequence(bool animateToAnchor)
    {
        SetRenderersEnabled(true);
        m_TrunkDoorAnimationController.SetTrigger(TRUNK_OPEN_ANIM_TRIGGER);
        m_ClawAnimationController.SetTrigger(CLAW_SHOW_ANIM_TRIGGER);
        m_ClawAnimationController.OnAnimationExited += OnClawAnimationExited;
    }

    private void OnClawAnimationExited(string stateId)
    {
        if (stateId != CLAW_SHOW_ANIM_STATE_ID)
        {
            return;
        }
        m_ClawAnimationController.OnAnimationExited -= OnClawAnimationExited;
        if (PickupBehaviour is { } behaviour)
        {
            base.DoCharacterPickupSequence(behaviour.AnimateToCharacterAnchor);
        }
        else
        {
            Devorni.LogError("Pickup Target is Null in NivkaPickupController on Claw Animation Exited. This shouldn't happen", this);
        }
    }

    private void StowClaw(bool wasCarrying)
    {
        if (wasCarrying)
        {
            // The claw may still have been on its way out.
            m_ClawAnimationController.OnAnimationExited -= OnClawAnimationExited;
            m_TrunkDoorAnimationController.SetTrigger(TRUNK_CLOSE_ANIM_TRIGGER);
            m_ClawAnimationController.SetTrigger(CLAW_HIDE_ANIM_TRIGGER);
        }
    }
}
