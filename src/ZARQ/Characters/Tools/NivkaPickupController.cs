using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Nivka's claw: it comes out of the trunk and takes things along.</summary>
public class NivkaPickupController : BasePickupController
{
    protected const string TRUNK_OPEN_ANIM_TRIGGER = "Open";
    protected const string TRUNK_CLOSE_ANIM_TRIGGER = "Close";
    protected const string CLAW_SHOW_ANIM_TRIGGER = "Show";
    protected const string CLAW_HIDE_ANIM_TRIGGER = "Hide";
    protected const string CLAW_SHOW_ANIM_STATE_ID = "ClawShow";

    [Authored]
    protected AnimationController m_TrunkDoorAnimationController;

    [Authored]
    protected AnimationController m_ClawAnimationController;

    [Authored]
    protected List<Renderer> m_Renderers = [];

    public void SetRenderersEnabled(bool isEnabled)
    {
    }
}
