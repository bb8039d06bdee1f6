using Engine.Objects;
using ZARQ.Ftux;

namespace ZARQ.WorldObjects;

/// <summary>Ends the state when a lesson is at one of its steps.</summary>
public class FtuxStepBehaviour : WorldObjectBehavior
{
    [Authored]
    protected eFtuxType m_FtuxType;

    [Authored]
    protected eFtuxStep m_FtuxStep;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (Lessons.StepOf(m_FtuxType) == m_FtuxStep)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
