using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.GameScene;
using static ZARQ.Utilities.SandboxActivityGameEvent;

namespace ZARQ.WorldObjects;

/// <summary>A bin that takes one kind of junk, and shakes at the rest.</summary>
[EndsActivity]
public class JunkSortingBinBehaviour : DeliveryTargetBehaviour<JunkItemController>
{
    public enum eJunkType
    {
        NONE = 0,
        COMPOST = 1,
        GARBAGE = 2,
        RECYCLING = 3,
        GEM_BLUE = 4,
        GEM_GREEN = 5,
        GEM_PURPLE = 6,
        FISH_SHOAL_1 = 7,
        FISH_SHOAL_2 = 8,
        FISH_SHOAL_3 = 9,
        CROWN_RED = 10,
        CROWN_BLUE = 11,
        CROWN_GREEN = 12,
    }

    private const string PRAISE_VO = "KESTAN_REACTIONS_PRAISE_RANDOM";

    [Authored]
    private eJunkType m_AcceptedJunkType;

    /// <summary>Whether it only takes the pieces that are listed, and not all of that kind.</summary>
    [Authored]
    private bool m_LockAcceptedById;

    [Authored]
    private List<SceneInstanceID> m_AcceptedJunkIDs = [];

    [Authored, Needed]
    private Transform m_JunkItemDestinationAnchor;

    /// <summary>The first time; later there is only praise.</summary>
    [Authored]
    private string m_OnTrashReachedBinVO = "";

    [Authored]
    private string m_OnTrashReachedBinSFX = "";

    [Authored]
    private ParticleEmitter m_PayoffParticleSystem;

    [Authored]
    private WorldObjectBehavior _behaviourToTriggerOnCorrectItem;

    /// <summary>When the junk is in it.</summary>
    [Authored]
    private WorldObjectBehavior m_BehaviourToTriggerOnEnd;

    [Authored]
    private bool m_EndStateOnTrigger;

    [AliveOrNull]
    public Transform JunkItemDestination => m_JunkItemDestinationAnchor;

    /// <summary>A piece of junk has landed in it.</summary>
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_IsBehaviourActive = true;
        IfAlive(m_PayoffParticleSystem)?.Play();
        if (m_OnTrashReachedBinSFX.Length > 0)
        {
            ZARQAudioManager.Existing?.Play3DSFXAtPosition(CurrentWorldObject, ZARQAudioManager.eSfxType.SFX, Transform.Position, m_OnTrashReachedBinSFX);
        }
        if (string.IsNullOrEmpty(m_OnTrashReachedBinVO) || !VOController.TryPlayPerSessionVO(m_OnTrashReachedBinVO, 1))
        {
            VOController.PlayVoiceOver(PRAISE_VO);
        }
        IfAlive(m_BehaviourToTriggerOnEnd)?.TriggerBehavior();
        if (m_EndStateOnTrigger)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }

    protected override bool Accepts(JunkItemController item)
        => item.JunkType == m_AcceptedJunkType && (!m_LockAcceptedById || m_AcceptedJunkIDs.Any(id => Alive(id) && id == item.JunkID));

    protected override void OnRightItem(JunkItemController item, Character character)
    {
        character.GetCharacterController<BasePickupController>()?.ReleaseObjectWithoutDrop(true);
        IfAlive(_behaviourToTriggerOnCorrectItem)?.TriggerBehavior();
        item.GoToSortingBin(this);
        var data = CurrentWorldObject?.WorldObjectData;
        IfAlive(data)?.SetActivityCompleted(true);
        SendEvent(data, eSandboxActivityStatus.STARTED, eCompleteDetail.NONE, popupEnabled: false, forceEnd: false, percentScore: 0);
        SendEvent(data, eSandboxActivityStatus.ENDED, eCompleteDetail.NONE, popupEnabled: false, forceEnd: false, percentScore: 0);
    }

    protected override void OnWrongItem(JunkItemController item)
    {
        base.OnWrongItem(item);
        SFX.Play("ZARQ_SB_WrongBin");
    }
}
