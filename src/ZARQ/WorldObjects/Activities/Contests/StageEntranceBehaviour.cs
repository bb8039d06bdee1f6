using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>
/// Sends the pup to where a contest or a concert begins. It gets off its vehicle on the way and walks on; when it is there, the
/// behaviour is triggered, once for each visit.
/// </summary>
public abstract class StageEntranceBehaviour : NavigateToBehaviour
{
    // Metres.
    private const float IsThere = 0.6f;

    private Character m_GotOff;

    private protected bool CanEnter => CanStartInteraction && Pup is { IsOnFoot: true, Carried: { CanBeTaken: true, IsHeld: false } };

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (!Alive(m_BehaviourToTriggerOnArrival))
        {
            m_BehaviourToTriggerOnArrival = this;
        }
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (Alive(m_GotOff) && m_GotOff.IsCurrentCharacter && !m_GotOff.IsCharacterBusy)
        {
            m_GotOff = null;
            TryNavigateTo();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_GotOff = null;
    }

    /// <summary>Who stands there already need not go.</summary>
    public override void TryNavigateTo()
    {
        base.TryNavigateTo();
        if (!m_CarHeadingToThis && Pup is { } pup && Vector3.Distance(pup.Transform.Position, NavigateToPosition) < IsThere)
        {
            TriggerBehavior();
        }
    }

    public override void OnCurrentCharacterChanged(Character newCharacter)
    {
        var isSame = m_CarHeadingToThis && Alive(m_CharacterNavigationController) && m_CharacterNavigationController.Character is { } before
            && !ReferenceEquals(before, newCharacter) && before.CharacterName == newCharacter.CharacterName;
        base.OnCurrentCharacterChanged(newCharacter);
        if (isSame)
        {
            m_GotOff = newCharacter;
        }
    }

    public sealed override void TriggerBehavior()
    {
        if (CanEnter)
        {
            base.TriggerBehavior();
            OnCharacterMovingElseWhereOrChanging();
            Enter(Pup);
        }
    }

    /// <summary>The pup is there.</summary>
    private protected abstract void Enter(Character pup);
}
