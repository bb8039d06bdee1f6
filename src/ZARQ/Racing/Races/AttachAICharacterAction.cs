using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Hands the opponent that has just come to the behaviours that deal with it, or takes it from them.</summary>
public sealed class AttachAICharacterAction : AssetAction
{
    [Authored]
    private List<CharacterServiceBehaviour> m_CharacterServiceBehaviours = [];

    [Authored]
    private List<RacingAttachAIBehaviour> m_RacingAttachAIBehaviours = [];

    [Authored]
    private bool m_AddToBehaviour;

    [Authored]
    private bool m_RemoveFromBehaviour;

    private Character m_LoadedCharacter;

    public override void TriggerAction(BaseAssetAnchor anchor)
    {
        if (!Alive(anchor) || !Alive(anchor.AssetObject))
        {
            return;
        }
        m_LoadedCharacter = anchor.AssetObject.GetComponent<Character>();
        if (!Alive(m_LoadedCharacter))
        {
            return;
        }
        if (m_AddToBehaviour)
        {
            HandOver(m_LoadedCharacter);
        }
        if (m_RemoveFromBehaviour)
        {
            HandOver(null);
        }
    }

    public override void CleanAction(BaseAssetAnchor anchor)
    {
        base.CleanAction(anchor);
        m_LoadedCharacter = null;
    }

    private void HandOver(Character opponent)
    {
        m_CharacterServiceBehaviours.ForEach(behaviour => IfAlive(behaviour)?.CustomCharacter = opponent);
        m_RacingAttachAIBehaviours.ForEach(behaviour => IfAlive(behaviour)?.AICharacter = opponent);
    }
}
