using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The pup gets its reward; nobody moves it meanwhile.</summary>
public class CharacterTreatRewardPayoffState : CharacterNotMovableState
{
    [Authored]
    protected TimelinePlayer m_TimelineDirector;

    protected virtual void DoSequence()
    {
    }
}
