using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Waits until the pup that was called has arrived, and ends the state: a pup that still drives would miss the joke, and hide it from the camera.</summary>
public sealed class AwaitPupBehaviour : WorldObjectBehavior
{
    // In seconds: a pup needs a moment to set out.
    private const float SetsOut = 0.1f;

    /// <summary>In seconds: after this the state ends even if no pup has come.</summary>
    [Authored]
    private float m_Longest = 3;

    /// <summary>In metres: a pup that is further away by then has driven elsewhere, and the thing is again as it was before. At 0 it does without the pup.</summary>
    [Authored]
    private float m_Near;

    private float m_Waited;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_Waited = 0;
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        m_Waited += deltaTime;
        // A pup that a trampoline throws up on its way is still coming.
        var hasStopped = m_Waited > SetsOut && Pup is { Carried.CanBeTaken: true } pup && !pup.Carried.IsHeldElsewhere(Transform)
            && !eCharacterStateID.IsCharacterMoving(pup.CurrentStateID) && !Locator.Get<CharacterService>().IsCharacterChangingForm();
        if (!hasStopped && m_Waited <= m_Longest)
        {
            return;
        }
        if (m_Near > 0 && Pup is { } come && Vector3.Distance(come.Transform.Position, Transform.Position) > m_Near && CurrentWorldObject?.Context is { PreviousState: { } before } thing)
        {
            thing.SetState(before);
        }
        else
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
