using Engine;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.WorldObjects;

namespace ZARQ.Animation;

/// <summary>Gives the animator of looks that came in to the thing they belong to, and takes it back before they go.</summary>
public sealed class AnimatorAssetAction : AssetAction
{
    /// <summary>Gives it; or else takes it back.</summary>
    [Authored]
    private bool m_AssignAnimator;

    [Authored]
    private WorldObject m_AnimationControllerWO;

    [Authored]
    private AnimationController m_AnimationController;

    public override void TriggerAction(BaseAssetAnchor anchor)
    {
        if (!Alive(anchor) || !Alive(anchor.AssetObject) || !Alive(m_AnimationController))
        {
            return;
        }
        if (!m_AssignAnimator)
        {
            m_AnimationController.Dispose();
            m_AnimationController.Animator = null;
            return;
        }
        var animator = anchor.AssetObject.GetComponent<Animator>();
        if (!Alive(animator) && anchor.AssetObject.GetComponent<AssetVisual>() is { } visual)
        {
            animator = visual.GetFirstAssetOfBaseType<Animator>();
        }
        if (!Alive(animator))
        {
            EngineLog.Error("Asset Visual doesn't have animator", this);
            return;
        }
        m_AnimationController.Animator = animator;
        m_AnimationController.Initialize(m_AnimationControllerWO);
    }
}
