using Engine.Objects;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>One button for "done" and one for "no more", each leading to a state.</summary>
public class CheckmarkCancelUIBehaviour : WorldObjectBehavior
{
    [Authored]
    protected WorldObjectState m_CancelState;

    [Authored]
    protected WorldObjectState m_CheckMarkState;

    [Authored]
    protected bool m_ShowCheckmarkOnActivate;

    [Authored]
    protected bool m_ReplaceCheckmarkWithSkip;

    [Authored]
    protected string m_ButtonSpriteUpName;

    [Authored]
    protected string m_ButtonSpriteDownName;

    [Authored]
    protected bool m_RevertSpriteOnHidden = true;

    [Authored]
    protected string m_CheckmarkPressedSFX;

    [AliveOrNull]
    public UIHandler CheckMarkHandler => null;

    [AliveOrNull]
    public UIHandler CancelHandler => null;

    public bool DidEndStateWithCancel => false;

    protected virtual void OnCheckmarkFired(UIHandler handler)
    {
    }

    protected virtual void OnCancelFired(UIHandler handler)
    {
    }
}
