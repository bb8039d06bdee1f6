using Engine.Frame;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;

namespace ZARQ.WorldObjects;

/// <summary>A closed chest that waits for its key.</summary>
public class TreasureChestBehaviour : DeliveryTargetBehaviour<KeyItemController>
{
    private const string WRONG_KEY_VO = "ZONE_BEACH_TREASURECHEST_NOTMATCH";

    // The line about a wrong key is spoken every other time, whichever chest it is.
    private static bool m_ShouldTriggerWrongChestVO = true;

    private TreasureChestController Chest => CurrentWorldObject.GetController<TreasureChestController>();

    protected override bool Accepts(KeyItemController item) => item.TreasureChestType == Chest.TreasureChestType;

    protected override void OnRightItem(KeyItemController item, Character character)
    {
        if (!Chest.DidKeyReachChest)
        {
            Chest.TriggerCorrectItemBehaviour(item);
        }
    }

    protected override void OnWrongItem(KeyItemController item)
    {
        if (Chest.DidKeyReachChest)
        {
            return;
        }
        base.OnWrongItem(item);
        if (m_ShouldTriggerWrongChestVO)
        {
            VOController.PlayVoiceOver(WRONG_KEY_VO);
        }
        m_ShouldTriggerWrongChestVO = !m_ShouldTriggerWrongChestVO;
        SFX.Play("ZARQ_TH_WrongKey");
        Pup?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.HESITATE);
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset() => m_ShouldTriggerWrongChestVO = true;
}
