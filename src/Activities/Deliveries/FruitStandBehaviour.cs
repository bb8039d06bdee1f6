using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Has a place for each of several things. Each one that is brought pays treats, and the last one pays most.</summary>
[EndsActivity]
public class FruitStandBehaviour : ReceiveItemBehaviour
{
    private const int TREATS_FOR_LAST = 3;

    [Authored]
    protected bool m_SendTelemetryEvent = true;

    /// <summary>The reward for each thing but the last.</summary>
    [Authored]
    protected TreatPayoffBehaviour m_PayoffBehaviour;

    [Authored]
    protected ParticleEmitter m_PayoffParticleSystem;

    [Authored]
    protected Animator m_CompletedStandPayoffVFX;

    /// <summary>By how many things are there, the first for one.</summary>
    [Authored]
    protected string[] m_FillProgressVO = [];

    /// <inheritdoc cref="m_FillProgressVO"/>
    [Authored]
    protected string[] m_FillProgressSFX = ["ZARQ_UI_MissionDots", "ZARQ_UI_MissionDots", "ZARQ_UI_LastMissionDot"];

    [Authored]
    protected string m_PayoffSFX = "";

    /// <summary>The free places, in the order in which they are taken.</summary>
    protected readonly List<Transform> m_RandomItemDestinations = [];

    // The behaviours of the place to which a thing is flying now.
    private readonly List<WorldObjectBehavior> m_CurrentDestinationBehaviours = [];

    /// <summary>No place is free.</summary>
    public bool IsFilled => m_RandomItemDestinations.Count == 0;

    public int FilledSlots => m_ItemDestinations.Length - m_RandomItemDestinations.Count;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_RandomItemDestinations.Clear();
        m_RandomItemDestinations.AddRange(m_ItemDestinations);
        m_RandomItemDestinations.Shuffle();
    }

    protected override void OnCorrectItemFound(LostItemController item, Character character)
    {
        base.OnCorrectItemFound(item, character);
        if (IsFilled)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }

    /// <summary>The same for a stand with a bar, which reports only when it is full.</summary>
    /// <param name="afterEach">The state that comes after each thing but the last.</param>
    protected void TakeForBar(LostItemController item, Character character, DeliveryBar bar, WorldObjectState afterEach)
    {
        TakeFrom(character, item);
        item.SetItemToFound(OnItemReachedReceiver, GetItemGoToDestination());
        if (IsFilled)
        {
            bar.ReportEnd(isComplete: true);
            CurrentWorldObject?.ForceEndCurrentState();
        }
        else
        {
            Context.SetState(afterEach);
        }
    }

    protected override void DoReleaseObjectWithoutDrop(Character character) => ReleaseObjectWithTelemetry(character, m_RandomItemDestinations.Count == 1 ? TREATS_FOR_LAST : 1);

    /// <param name="treatCount">The treats for the thing, for telemetry.</param>
    protected virtual void ReleaseObjectWithTelemetry(Character character, int treatCount)
    {
        character.GetCharacterController<BasePickupController>()
            ?.ReleaseObjectWithoutDrop(m_SendTelemetryEvent, new("PickupNbTreatsWon", treatCount), new("PickupNbTreatsPossible", treatCount));
        if (!m_SendTelemetryEvent)
        {
            PickupStateChangeGameEvent.SendEvent(WorldObjectPickupBehaviour.ePickupType.None, availableToPickup: false, performTrackerCleanup: true);
        }
    }

    protected override void OnItemReachedReceiver(LostItemController item)
    {
        base.OnItemReachedReceiver(item);
        if (Alive(m_PayoffParticleSystem))
        {
            m_PayoffParticleSystem.Transform.Position = item.WorldObject.Transform.Position;
            m_PayoffParticleSystem.Play();
        }
        if (IsFilled)
        {
            IfAlive(m_CompletedStandPayoffVFX)?.SetTrigger("Stage_03");
            SFX.Play(m_PayoffSFX);
        }
        else if (Alive(m_PayoffBehaviour))
        {
            m_PayoffBehaviour.RewardValueType = eRewardValueType.SERIALIZED;
            m_PayoffBehaviour.ResetGivenTreat();
            m_PayoffBehaviour.TriggerBehavior();
            // The payoff is used again for the next thing, so it must not be saved as given.
            m_PayoffBehaviour.ResetGivenTreat();
        }
        TriggerAll(m_CurrentDestinationBehaviours);
        m_CurrentDestinationBehaviours.Clear();
        var progress = FilledSlots - 1;
        if (m_FillProgressVO.ElementAtOrDefault(progress) is { Length: > 0 } line)
        {
            VOController.PlayVoiceOver(line);
        }
        SFX.Play(m_FillProgressSFX.ElementAtOrDefault(progress));
    }

    protected override Transform GetItemGoToDestination()
    {
        var place = IsFilled ? base.GetItemGoToDestination() : m_RandomItemDestinations[0];
        m_RandomItemDestinations.Remove(place);
        m_CurrentDestinationBehaviours.Clear();
        if (Alive(place))
        {
            m_CurrentDestinationBehaviours.AddRange(place.SceneObject.Components.OfType<WorldObjectBehavior>());
        }
        return place;
    }

    /// <summary>Marks a place as taken, by a thing from an earlier day.</summary>
    protected void TakeSlot(int index) => m_RandomItemDestinations.Remove(m_ItemDestinations[index]);

    /// <summary>Makes all places free again.</summary>
    protected void FreeSlots() => m_RandomItemDestinations.AddRange(m_ItemDestinations.Except(m_RandomItemDestinations).ToArray());
}
