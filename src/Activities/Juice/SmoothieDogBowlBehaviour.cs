using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Characters;
using ZARQ.Characters.Animation;

namespace ZARQ.WorldObjects;

/// <summary>The pup drinks up what is in the bowl, says what it thinks of it, and there are treats.</summary>
public class SmoothieDogBowlBehaviour : WorldObjectBehavior
{
    // Seconds.
    private const float MOVE_TIME = 0.3f;
    private const float DRINK_TIME = 1.2f;

    private static readonly List<eAnimationEvent> REACTION_ANIMATIONS =
        [eAnimationEvent.SURPRISED, eAnimationEvent.LAUGHTER, eAnimationEvent.HOWL, eAnimationEvent.BARK, eAnimationEvent.CELEBRATE];

    /// <summary>The pup's place while it drinks.</summary>
    [Authored, Needed]
    private Transform m_EatingAnchor;

    /// <summary>The pup's place after that.</summary>
    [Authored, Needed]
    private Transform m_CharacterAnchor;

    [Authored, Needed]
    private TreatPayoffBehaviour m_TreatPayoffBehaviour;

    private Character m_Guest;
    private TweenSequence m_MoveToSequence;

    [AliveOrNull]
    private VisualController Bowl => CurrentWorldObject?.GetController<VisualController>();

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup is not { } pup)
        {
            CurrentWorldObject.ForceEndCurrentState();
            return;
        }
        m_Guest = pup;
        pup.GetCharacterController<BasePickupController>()?.DropFor(CurrentWorldObject);
        Hold(pup.Carried, m_EatingAnchor);
        Act(eAnimationEvent.EAT_FROM_BOWL);
        m_MoveToSequence = pup.Carried.MoveToSeat(MOVE_TIME, Ease.Linear).OnCompleted(Drink);
        AtEnd(StopDrinking);
    }

    private void Drink()
    {
        CurrentWorldObject.GetController<SmoothieDogBowlController>()?.SmoothieLiquidObject.PlayEatingEffects();
        Bowl?.OnScaleDone += OnDrunk;
        Bowl?.Scale(0, DRINK_TIME, Ease.InBack);
    }

    private void OnDrunk()
    {
        Bowl?.OnScaleDone -= OnDrunk;
        Act(eAnimationEvent.IDLE);
        if (IfAlive(m_Guest) is { } pup)
        {
            m_MoveToSequence = Tweens.Sequence()
                .Append(pup.Transform.TweenPosition(m_CharacterAnchor.Position, MOVE_TIME).WithEase(Ease.Linear))
                .Join(pup.Transform.TweenRotation(m_CharacterAnchor.Rotation, MOVE_TIME).WithEase(Ease.Linear))
                .OnCompleted(Thank);
        }
    }

    private void Thank()
    {
        Act(REACTION_ANIMATIONS.GetRandom());
        m_TreatPayoffBehaviour.TriggerWithScore(1);
        CurrentWorldObject.ForceEndCurrentState();
    }

    private void Act(eAnimationEvent what) => IfAlive(m_Guest)?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(what);

    private void StopDrinking()
    {
        Bowl?.OnScaleDone -= OnDrunk;
        m_MoveToSequence?.Kill();
    }
}
