using System;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.Minigames.DUVK;

/// <summary>Is called for each treat that reaches the meter, with its score.</summary>
public sealed class PelkoTreatCollector : BaseCharacterController
{
    private Action<int> m_OnTreatCollectedAction;

    public event Action<int> OnTreatCollectedAction { add => Handlers.AddOnce(ref m_OnTreatCollectedAction, value); remove => m_OnTreatCollectedAction -= value; }

    public void OnTreatCollected(int score) => Guard.Raise(m_OnTreatCollectedAction, score);

    public override void Dispose()
    {
        base.Dispose();
        m_OnTreatCollectedAction = null;
    }
}
