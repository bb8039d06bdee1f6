using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Where a pup's line takes hold of the thing.</summary>
public class WorldObjectAttachInteractionController : WorldObjectInteractionController
{
    [Authored]
    protected Transform m_AttachAnchor;

    [Authored]
    protected List<CharacterToTransform> m_CharacterAttachAnchors = [];

    [Authored]
    protected bool m_HideHookOnAttach;

    public bool HideHookOnAttach => m_HideHookOnAttach;

    [AliveOrNull]
    public Transform GetAttachAnchor(CharacterID characterID) => CharacterToTransform.GetCharacterCustomAnchor(characterID, m_CharacterAttachAnchors) is { } own ? own : m_AttachAnchor;

    public virtual void OnAttachCompleted()
    {
    }

    public virtual void OnDetachCompleted()
    {
    }
}
