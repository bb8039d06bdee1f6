using ZARQ.Characters;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>A lamp post has fallen over.</summary>
public sealed class LampPostFallenBehaviour : WorldObjectInteractionBehaviour
{
    public override void StartInteraction()
    {
        base.StartInteraction();
        CurrentWorldObject?.ForceEndCurrentState();
    }
}

/// <summary>The hook has taken hold of the lamp post.</summary>
public sealed class LampPostAttachBehaviour : WatchedAttachBehaviour;

/// <summary>It shines again, and the pup is glad.</summary>
public sealed class LampPostPayoffBehaviour : RescuePayoffBehaviour, ISpeaker
{
    protected override void ShowThanks() => Pup?.CharacterContext?.SetState(eCharacterStateID.PAYOFF);

    protected override void SpeakPraise() => VOController.PlayVoiceOver(PRAISE_VO);
}

/// <summary>A lamp post that stands.</summary>
public sealed class LampPostFixedBehaviour : WorldObjectEndInteractionBehaviour;
