using Engine.Motion;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.Characters.Animation;

/// <summary>Lets a state look a little different each time.</summary>
public class RandomFloatParameterSelector : AnimatorStateBehaviour
{
    [Authored]
    protected bool m_IsSubStateMachine;

    [Authored]
    protected string m_ParameterName = "";

    [Authored]
    protected MinMaxFloat m_ParameterRange;
}
