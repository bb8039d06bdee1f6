using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The pup gets its reward; nobody moves it meanwhile.</summary>
public sealed class CharacterTreatRewardPayoffState : CharacterNotMovableState
{
    [Authored]
    private TimelinePlayer m_TimelineDirector;

    public override void OnBegin()
    {
        base.OnBegin();
        IfAlive(m_TimelineDirector)?.Play();
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_TimelineDirector)?.Stop();
    }
}
