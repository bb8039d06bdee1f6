using System.Collections.Generic;
using System.Linq;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows or hides signs of any kind.</summary>
public class HintPopupTriggerBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool m_ShowHintOnTrigger;

    [Authored]
    private bool m_HideHintOnTrigger;

    [Authored]
    private bool m_SnapHide;

    /// <summary>The object's own unless another is named.</summary>
    [Authored]
    private BaseHintPopupController m_HintPopupController;

    [Authored]
    private List<BaseHintPopupController> _extraHintPopupControllers = [];

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        FindOwn(ref m_HintPopupController);
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (!Alive(m_HintPopupController))
        {
            return;
        }
        foreach (var popup in _extraHintPopupControllers.Prepend(m_HintPopupController).Where(Alive))
        {
            if (m_ShowHintOnTrigger)
            {
                popup.Show();
            }
            else if (m_HideHintOnTrigger)
            {
                popup.Hide(m_SnapHide);
            }
        }
    }
}
