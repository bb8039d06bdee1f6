/*
 * Holds one sign, a list of extra ones, and the flags to show or hide them. The base type lets
 * character and world signs both fit.
 */
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows or hides signs of any kind.</summary>
public class HintPopupTriggerBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_ShowHintOnTrigger;

    [Authored]
    protected bool m_HideHintOnTrigger;

    [Authored]
    protected bool m_SnapHide;

    [Authored]
    protected BaseHintPopupController m_HintPopupController;

    [Authored]
    protected List<BaseHintPopupController> _extraHintPopupControllers = [];
}
