using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows or hides the sign that tells which pup can help.</summary>
public class CharacterHintPopupControllerBehaviour : WorldObjectTriggerBehaviour
{
    [Authored]
    private bool m_ShowHintOnTrigger;

    [Authored]
    private bool m_HideHintOnTrigger;

    [Authored]
    private bool m_SnapHide;

    /// <summary>The object's own unless another is named.</summary>
    [Authored]
    private CharacterHintPopupController m_OtherHintPopupController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        FindOwn(ref m_OtherHintPopupController);
    }

    protected override void DoTrigger()
    {
        base.DoTrigger();
        if (m_ShowHintOnTrigger)
        {
            IfAlive(m_OtherHintPopupController)?.Show();
        }
        else if (m_HideHintOnTrigger)
        {
            IfAlive(m_OtherHintPopupController)?.Hide(m_SnapHide);
        }
    }
}
