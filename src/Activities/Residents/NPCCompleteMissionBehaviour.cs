using ZARQ.Audio;
using System.Globalization;
using Engine.Objects;
using Roded.Audio;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Shots;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Lets a resident thank the pup and throw treats. His animation says when: at the point "ThrowTreat" of the state "ThrowTreat".</summary>
public class NPCCompleteMissionBehaviour : NPCBaseBehaviour
{
    private const float START_PAYOFF_SEQUENCE_DELAY = 1;
    [Authored, Needed]
    protected TreatPayoffBehaviour m_TreatPayoffBehaviour;

    [Authored]
    protected string m_AnimationTrigger = AnimationTriggers.GRATEFUL;

    private string TimerId => InstanceId.ToString(CultureInfo.InvariantCulture);

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        var goal = Missions?.GetCurrentMissionGoalData();
        if (GetCurrentNPCController is { } resident)
        {
            resident.SetOptionalGoalObjectEnabled(goal is { m_ShowGoalOnNPCDuringPayoff: true });
            resident.CompleteMissionCameraZone?.SetEnabled(true);
            AtEnd(() =>
            {
                resident.CompleteMissionCameraZone?.SetEnabled(false);
                resident.SetOptionalGoalObjectEnabled(false);
            });
        }
        if (goal is { m_CompleteSequenceVO: { Length: > 0 } line })
        {
            VOController.PlayVoiceOver(line);
        }
        PlaySFX();
        ShowWhatIsBack(goal is { m_HideGoalDuringPayoff: true });
        CurrentWorldObject?.GetController<MissionCalloutUIController>()?.Hide(true);
        TimerService.TryStartTimer(TimerId, START_PAYOFF_SEQUENCE_DELAY, StartPayoffSequence, keepPreviousCallbacks: false);
        AtEnd(() => TimerService.TryCleanUpTimer(TimerId));
    }

    protected virtual void OnTreatPayoffDone(WorldObjectPayoffBehaviour payoff)
    {
        m_TreatPayoffBehaviour.OnDone -= OnTreatPayoffDone;
        NPCMissionGameEvent.SendEvent(NPCMissionGameEvent.eGameEventType.TREAT_GIVEN, GetCurrentNPCType, eNPCMissionGoalType.NONE);
    }

    protected virtual void ThrowTreats()
    {
        m_TreatPayoffBehaviour.TriggerBehavior();
        SFX.Play("ZARQ_UI_TreatThrow");
    }

    protected virtual void PlaySFX()
    {
        if (AudioManager.Instance is { } audio)
        {
            audio.CancelMusicDuckingCoroutine();
            audio.SetMusicAsLooping(true);
        }
        ZARQAudioManager.Instance?.PlayBackgroundMusicByCurrentLocation();
        ZARQAudioManager.Instance?.PlaySFXWithMusicDucking("ZARQ_Jingle_CharacterPayoff", volumeChangePerSecond: 1);
    }

    // Keeps the returned thing in the picture. If he doesn't hold it, it stands beside the resident, and would fade as everything else before him.
    private void ShowWhatIsBack(bool isHeld)
    {
        if (CurrentWorldObject is not { } resident || Missions is not { } missions)
        {
            return;
        }
        var found = isHeld ? resident : Locator.Get<WorldObjectService>()?.GetNPCMissionGoal(missions.CurrentMissionGoal)?.WorldObject;
        if (Alive(found))
        {
            Hold(Locator.Get<SandboxCameraService>()?.Spotlight.Shots, new Shot { Keeps = [resident.Transform, found.Transform], Room = 0.5f });
        }
    }

    private void StartPayoffSequence()
    {
        NPCMissionGameEvent.SendEvent(NPCMissionGameEvent.eGameEventType.PAYOFF_STARTED, GetCurrentNPCType, eNPCMissionGoalType.NONE);
        if (Moves is { } moves)
        {
            moves.OnAnimationProgressionReached += OnAnimationProgressionReached;
            AtEnd(() => moves.OnAnimationProgressionReached -= OnAnimationProgressionReached);
            moves.SetTrigger(m_AnimationTrigger);
        }
        m_TreatPayoffBehaviour.OnDone += OnTreatPayoffDone;
        AtEnd(() => m_TreatPayoffBehaviour.OnDone -= OnTreatPayoffDone);
    }

    private void OnAnimationProgressionReached(string stateId, string callbackId, float time)
    {
        if (stateId == AnimationStates.THROW_TREAT && callbackId == AnimationCallbacks.THROW_TREAT)
        {
            ThrowTreats();
        }
    }
}
