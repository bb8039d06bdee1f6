using System;
using Engine.Objects;
using Roded.UI.Components;

namespace ZARQ.UI;

/// <summary>Two buttons: one back, one on.</summary>
public class LeftRightUIHandler : UIHandler
{
    public event Action OnLeftUIButtonFired
    {
        add { }
        remove { }
    }

    public event Action OnRightUIButtonFired
    {
        add { }
        remove { }
    }

    [Authored]
    protected UIButton m_LeftUIButton;

    [Authored]
    protected UIButton m_RightUIButton;
}
