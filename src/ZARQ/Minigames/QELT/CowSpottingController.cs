using System;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

/// <summary>Counts the cows that have been found.</summary>
public sealed class CowSpottingController : BaseCharacterController
{
    private Action<WorldObject, int> m_OnCowSpotted;

    /// <summary>The cow, and how many they are now.</summary>
    public event Action<WorldObject, int> OnCowSpotted { add => Handlers.AddOnce(ref m_OnCowSpotted, value); remove => m_OnCowSpotted -= value; }

    public int CowsSpotted { get; private set; }

    public void NotifyCowSpotted(WorldObject cow)
    {
        CowsSpotted++;
        m_OnCowSpotted?.Invoke(cow, CowsSpotted);
    }

    public override void Dispose()
    {
        base.Dispose();
        m_OnCowSpotted = null;
    }
}
