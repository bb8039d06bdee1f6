using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Waits until the pup that was called has arrived, and ends the state: a pup that still drives would miss the joke, and hide it from the camera.</summary>
public sealed class AwaitPupBehaviour : WorldObjectBehavior
{
    // In seconds: a pup needs a moment to set out.
    private const float SetsOut = 0.1f;

    /// <summary>In seconds: after this the state ends even if no pup has come.</summary>
    [Authored]
    private float m_Longest = 3;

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
        if (m_Waited > m_Longest || (m_Waited > SetsOut && Pup is { } pup && !eCharacterStateID.IsCharacterMoving(pup.CurrentStateID)))
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
