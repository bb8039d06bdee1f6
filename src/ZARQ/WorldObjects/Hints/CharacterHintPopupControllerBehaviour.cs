using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows or hides the sign that tells which pup can help.</summary>
public class CharacterHintPopupControllerBehaviour : WorldObjectTriggerBehaviour
{
    [Authored]
    protected bool m_ShowHintOnTrigger;

    [Authored]
    protected bool m_HideHintOnTrigger;

    [Authored]
    protected bool m_SnapHide;

    [Authored]
    protected CharacterHintPopupController m_OtherHintPopupController;
}
