using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Entity;
using ZARQ.Progression;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;
using static ZARQ.Utilities.WorldObjectInteractionGameEvent;

namespace ZARQ.Ftux;

/// <summary>The pup looks for things of one kind, such as bird houses: the needle on it points to the nearest, and the hand leads there.</summary>
public abstract class FtuxCompassState : FtuxState
{
    protected readonly List<Transform> m_CompassTargets = [];

    /// <summary>How many dots of the bar are full when it is done.</summary>
    [Authored]
    protected int m_NewScore;

    /// <summary>The treats for it pay for a gift, and with that the step ends.</summary>
    [Authored]
    protected bool m_EndStateWithUnlockItem;

    [Authored]
    private bool m_PlayCompassTargetEffect = true;

    [Authored, TypeSafeEnum(typeof(eWorldObjectTag))]
    private string m_WorldObjectTagToEndState = eWorldObjectTag.NONE;

    [Authored]
    private int m_GivenTreatCount;

    [Authored]
    private int m_UnlockIndex;

    // In seconds: a pup that was on its way to a thing and stands still for so long has given up, and the search goes on.
    private const float GivenUp = 3;

    private readonly List<PickupTargetEntityData> m_PickupTargets = [];
    private readonly CompassTarget m_CompassTarget = new();
    private CompassController m_Compass;
    private float m_StandsFor;

    internal override bool EndsWithGift => m_EndStateWithUnlockItem;

    public override void OnBegin()
    {
        base.OnBegin();
        CreateCompassTargets();
        m_PickupTargets.AddRange(m_CompassTargets.Select(static target => new PickupTargetEntityData(GetId(target), target.Position, target.Euler, WorldObjectPickupBehaviour.ePickupType.None, Location.Spirehold)));
        m_Compass = CurrentPup?.GetCharacterController<CompassController>();
        AtEnd(() => IfAlive(m_Compass)?.StopCompass());
        AtEnd(m_CompassTarget.Hide);
        Hear<WorldObjectInteractionGameEvent>(OnWorldObjectInteractionGameEventReceived);
        Search();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (IsRunning && m_PlayCompassTargetEffect && FindShown() is { } shown)
        {
            m_CompassTarget.Show(shown);
        }
        m_StandsFor = IsRunning && !IsShowing && CurrentPup?.CurrentStateID == eCharacterStateID.IDLE ? m_StandsFor + deltaTime : 0;
        if (m_StandsFor > GivenUp)
        {
            m_StandsFor = 0;
            GoOnSearching();
        }
    }

    /// <summary>Called when the pup has given up on its way to a thing.</summary>
    protected virtual void GoOnSearching() => Search();

    protected virtual void OnWorldObjectInteractionGameEventReceived(WorldObjectInteractionGameEvent happened)
    {
        if (IfAlive(happened.WorldObject) is not { } thing)
        {
            return;
        }
        var endsStep = thing.HasTag(m_WorldObjectTagToEndState);
        if (happened.EventType is eEventType.MOVE_TO or eEventType.BEGIN)
        {
            StopSearch();
            if (endsStep && m_EndStateWithUnlockItem && Progression is { } progression)
            {
                progression.SetTreatValueToUnlockNextItem(m_GivenTreatCount, m_UnlockIndex, usingUncollectedTreats: false);
                progression.OnPayoffCompleted += OnPayoffCompleted;
                AtEnd(() => Progression?.OnPayoffCompleted -= OnPayoffCompleted);
            }
        }
        else if (happened.EventType == eEventType.END)
        {
            if (!endsStep || thing.WorldObjectData is not { CompletedActivity: true })
            {
                // A thing that was left before it was done must be found again.
                Search();
                return;
            }
            UpdateFtuxUIScore(m_NewScore);
            ProcessInteractionEnded();
            if (!m_EndStateWithUnlockItem)
            {
                OnEnd();
            }
        }
    }

    protected abstract void CreateCompassTargets();

    protected abstract void ProcessInteractionEnded();

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (m_EndStateWithUnlockItem)
        {
            Progression?.ValuePerTreat = CharacterProgressionService.DEFAULT_VALUE_PER_TREAT;
        }
        m_PickupTargets.Clear();
        m_CompassTargets.Clear();
    }

    protected void Search()
    {
        if (m_PickupTargets.Count == 0)
        {
            return;
        }
        IfAlive(m_Compass)?.StartCompass(m_PickupTargets);
        if (CurrentPup is { } pup && m_CompassTargets.Where(static target => Alive(target)).MinBy(target => Vector3.DistanceSquared(target.Position, pup.Transform.Position)) is { } nearest)
        {
            LeadTo(nearest, () => PlayHandHint(nearest.GetComponentInParent<WorldObject>(), HINT_TIMER_DURATION));
        }
    }

    protected void StopSearch()
    {
        IfAlive(m_Compass)?.StopCompass();
        m_CompassTarget.Hide();
        StopLeading();
    }

    private static string GetId(Transform target) => target.InstanceId.ToString(CultureInfo.InvariantCulture);

    [AliveOrNull]
    private Transform FindShown() => IfAlive(m_Compass)?.CurrentEntityID is { } id ? m_CompassTargets.Find(target => Alive(target) && GetId(target) == id) : null;

    private void OnPayoffCompleted(string prizeId) => OnEnd();
}
