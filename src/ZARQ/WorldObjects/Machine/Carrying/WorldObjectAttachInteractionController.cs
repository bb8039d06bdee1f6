using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>The place on a thing where a pup fastens its line. If the activity is given up, the line comes back.</summary>
public class WorldObjectAttachInteractionController : WorldObjectInteractionController
{
    [Authored]
    private Transform m_AttachAnchor;

    [Authored]
    private List<CharacterToTransform> m_CharacterAttachAnchors = [];

    [Authored]
    private bool m_HideHookOnAttach;

    public bool HideHookOnAttach => m_HideHookOnAttach;

    /// <summary>The pup's line: one that only holds on, or else the tool it carries things with.</summary>
    [AliveOrNull]
    public static IWinchLineVisual FindLine(Character character)
        => character.GetCharacterController<WinchLineVisualController>() is { } line ? line : character.GetCharacterController<BasePickupController>();

    [AliveOrNull]
    public Transform GetAttachAnchor(CharacterID characterID) => CharacterToTransform.GetCharacterCustomAnchor(characterID, m_CharacterAttachAnchors) ?? m_AttachAnchor;

    public override void Cancel()
    {
        base.Cancel();
        if (Locator.Get<CharacterService>()?.CurrentCharacter is { } character)
        {
            FindLine(character)?.Detach();
        }
    }

    public virtual void OnAttachCompleted()
    {
    }

    public virtual void OnDetachCompleted()
    {
    }
}
