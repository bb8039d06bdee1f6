using Engine;
using Engine.Objects;
using Roded.Animation;
using ZARQ.Assets;
using ZARQ.WorldObjects;

namespace ZARQ.Animation;

/// <summary>Gives looks that came in to the behaviour that plays their clips, and takes them back before they go.</summary>
public sealed class XMLAnimationAssetAction : AssetAction
{
    [Authored]
    private PlayXMLAnimationBehaviour m_XMLAnimationBehaviour;

    /// <summary>Gives them; or else takes them back.</summary>
    [Authored]
    private bool m_AddToBehaviour;

    /// <summary>The animated objects are visible from the start.</summary>
    [Authored]
    private bool m_ActiveTrue = true;

    public override void TriggerAction(BaseAssetAnchor anchor)
    {
        if (!Alive(anchor) || !Alive(anchor.AssetObject) || !Alive(m_XMLAnimationBehaviour))
        {
            return;
        }
        if (!m_AddToBehaviour)
        {
            m_XMLAnimationBehaviour.RodedAnimator = null;
        }
        else if (anchor.AssetObject.GetComponent<RodedAnimator>() is { } animator)
        {
            m_XMLAnimationBehaviour.RodedAnimator = animator;
            animator.SceneObject.SetActive(m_ActiveTrue);
        }
        else
        {
            EngineLog.Error("Asset Visual doesn't have roded animator", this);
        }
    }
}
