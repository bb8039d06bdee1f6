using Roded.Audio;
using ZARQ.StateMachines;
using ZARQ.Utilities;

namespace ZARQ.Minigames.QELT;

/// <summary>The film in which the cows hide, and Lirra is called to find them.</summary>
public sealed class QELTIntroState : MinigameIntroState
{
    public const string LIRRA_HELICOPTER_SFX_TAG = "LirraHelicopterSFX";

    private const string EngineStart = "ZARQ_Car_LirraGo_Start";
    private const string Engine = "ZARQ_Car_LirraGo_LOOP";

    /// <summary>Everybody stands where the film begins, from the first picture on.</summary>
    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        if (Alive(m_IntroTimeline))
        {
            TimelineUtility.Scrub(m_IntroTimeline, 0);
        }
    }

    /// <summary>Called by the film, when she comes. It is heard until all cows are found.</summary>
    public void TriggerLirraSFX() => AudioManager.Existing?.PlayLoopingSFX(LIRRA_HELICOPTER_SFX_TAG, EngineStart, Engine, null, 1, fadeIn: true);
}
