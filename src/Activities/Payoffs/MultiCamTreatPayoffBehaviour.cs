using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Shows the result from two sides, one after the other, before the treats come.</summary>
public class MultiCamTreatPayoffBehaviour : TreatPayoffBehaviour
{
    // Seconds of each view.
    private const float ShotDuration = 3;

    [Authored, Needed]
    protected CameraZone m_CameraZone1;

    [Authored, Needed]
    protected CameraZone m_CameraZone2;

    [Authored]
    protected bool m_EndStateOnComplete;

    [Authored]
    protected string m_Zone1Jingle = "";

    [Authored]
    protected string m_Zone2Jingle = "";

    private readonly ManualUpdateTimer m_Timer = new(ShotDuration) { IsHandlingPauseManager = true };

    // The pup that is held while the camera shows the treats.
    private Character _watcher;

    public MultiCamTreatPayoffBehaviour() => Run(m_Timer);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_CameraZone1.SetEnabled(false);
        m_CameraZone2.SetEnabled(false);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        StopWatching();
    }

    public override void ActivateBehavior()
    {
        m_IsBehaviourActive = true;
        if (m_TriggerOnActivate)
        {
            BeginBehaviour();
        }
    }

    public override void TriggerBehavior() => BeginBehaviour();

    protected virtual void BeginBehaviour()
    {
        if (Pup is not { } pup)
        {
            return;
        }
        _watcher = pup;
        pup.CharacterContext.SetState(eCharacterStateID.NOT_MOVABLE);
        Play(m_Zone1Jingle);
        m_CameraZone1.SetEnabled(true);
        m_Timer.OnDone = OnFirstPartDone;
        m_Timer.Start(ShotDuration);
    }

    protected virtual void OnFirstPartDone()
    {
        m_CameraZone1.SetEnabled(false);
        m_CameraZone2.SetEnabled(true);
        m_Timer.OnDone = OnSecondPartDone;
        m_Timer.Start(ShotDuration);
        Play(m_Zone2Jingle);
    }

    protected virtual void OnSecondPartDone()
    {
        StopWatching();
        base.TriggerBehavior();
        if (m_EndStateOnComplete)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }

    private static void Play(string jingle)
    {
        if (!string.IsNullOrEmpty(jingle))
        {
            ZARQAudioManager.Instance?.PlaySFXWithMusicDucking(jingle);
        }
    }

    // Also when the state was left in the middle of it: nobody stays there for good.
    private void StopWatching()
    {
        IfAlive(m_CameraZone1)?.SetEnabled(false);
        IfAlive(m_CameraZone2)?.SetEnabled(false);
        IfAlive(_watcher)?.CharacterContext.SetState(eCharacterStateID.IDLE);
        _watcher = null;
    }
}
