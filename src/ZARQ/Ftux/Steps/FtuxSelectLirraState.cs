using System;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Ftux;

/// <summary>Lirra waits with her engine running. When she is touched she becomes the player's pup, and Dorvo drives home.</summary>
public sealed class FtuxSelectLirraState : FtuxState, ICharacterNotification
{
    private const float DORVO_DRIVE_OFF_ADDITIONAL_DELAY = 0.5f;
    private const float LongestGoodbye = 1;
    // In seconds: the camera has to find Lirra first.
    private const float Glance = 1;

    private const string TIMER_ID = "FtuxSelectLirraStateTimer";
    private const int INDEX_UNLOCKED_BEFORE_THIS_STATE_DORVO = 2;
    private const string LIRRA_IDLE_ENGINE_SFX_LOOP_TAG = "LirraEngineIdleFtux";
    private const string Engine = "ZARQ_Car_LirraIdle";
    private const string DriveOff = "ZARQ_Car_DorvoGo";

    private static readonly Vector3 HEIGHT_OFFSET = new(0, 2, 0);

    // Where the two pups stand when a game goes on at this step.
    [Authored, Needed]
    private Transform m_DorvoTransform;

    [Authored, Needed]
    private Transform m_LirraTransform;

    [Authored, Needed]
    private Transform m_DorvoMovementToAnchor;

    /// <summary>Where he is found later.</summary>
    [Authored, Needed]
    private Transform m_DorvoSnapAnchor;

    private Character m_Dorvo;
    private float m_Seconds;

    protected override string Task => IsShowing ? eVoiceOverData.FTUX_LIRRA_INTRO_TAP_LIRRA_HINT : eVoiceOverData.NONE;

    [AliveOrNull]
    private static Character Lirra => Locator.Get<CharacterService>()?.GetCharacter(CharacterID.LirraInVehicle);

    public override void InitializeGameToThisState()
    {
        base.InitializeGameToThisState();
        if (Locator.Get<CharacterService>() is { } pups)
        {
            pups.ResetCharacterWorldStates();
            pups.OverrideSerializedData(CharacterName.DORVO, m_DorvoTransform.Position, m_DorvoTransform.Euler);
            pups.OverrideSerializedData(CharacterName.LIRRA, m_LirraTransform.Position, m_LirraTransform.Euler);
        }
        UnlockPrizeLevel(INDEX_UNLOCKED_BEFORE_THIS_STATE_DORVO, -1);
    }

    public override void OnBegin()
    {
        base.OnBegin();
        SetNavigation(false);
        if (Locator.Get<CharacterService>() is { } pups)
        {
            pups.RegisterNotificationReceiver(this);
            AtEnd(() => Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this));
            if (!Alive(Lirra))
            {
                pups.LoadOtherCharacter(CharacterName.LIRRA, null, showLoadingIcon: false, m_LirraTransform.Position, m_LirraTransform.Euler);
            }
        }
        m_Seconds = 0;
        AudioManager.Instance?.PlayLoopingSFX(LIRRA_IDLE_ENGINE_SFX_LOOP_TAG, Engine, Engine, null, 1, fadeIn: false);
        AtEnd(StopEngine);
        Locator.Get<WorldObjectService>()?.GetWorldObjectsWithTag(eWorldObjectTag.FTUX_BIRD_HOUSE_TO_DISABLE).ForEach(static thing => IfAlive(thing)?.SetObjectActive(false));
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (IsRunning && m_Seconds < Glance && Lirra is { } lirra && (m_Seconds += deltaTime) >= Glance)
        {
            ShowLirra(lirra);
        }
    }

    public void OnCurrentCharacterChanged(Character newCharacter)
    {
        if (!IsRunning || newCharacter.CharacterName != CharacterName.LIRRA)
        {
            return;
        }
        Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this);
        AllowAll();
        SetTouches(false);
        StopHandHintTimer();
        newCharacter.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.SPIN_360);
        StopEngine();
        StartTimer(TIMER_ID, DORVO_DRIVE_OFF_ADDITIONAL_DELAY, SendDorvoHome);
    }

    protected override void OnHandHintTimerDone()
    {
        base.OnHandHintTimerDone();
        VOController.TryPlayVoiceOver(eVoiceOverData.FTUX_LIRRA_INTRO_TAP_LIRRA_HINT);
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (isCleanUp)
        {
            ForgetDorvo();
        }
    }

    private static void StopEngine() => AudioManager.Existing?.StopLoopingSFX(LIRRA_IDLE_ENGINE_SFX_LOOP_TAG, fadeOut: true);

    private void ShowLirra(Character lirra)
    {
        VOController.PlayVoiceOverQueuedOnce(eVoiceOverData.FTUX_LIRRA_INTRO_TAP_LIRRA_HINT);
        Allow(lirra.TouchHandler?.TouchHandler);
        PlayHandHint(() => IfAlive(lirra)?.Transform.Position + HEIGHT_OFFSET, HINT_TIMER_DURATION);
    }

    private void SendDorvoHome()
    {
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_LIRRA_INTRO_DORVO_LEAVES_KESTAN);
        m_Dorvo = Locator.Get<CharacterService>()?.GetCharacter(CharacterID.DorvoInVehicle);
        if (m_Dorvo is { } dorvo && dorvo.GetCharacterController<NavigationController>() is { } navigation)
        {
            dorvo.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.BUNNY_HOP);
            ZARQAudioManager.Existing?.Play3DSFXUnderTransform(this, ZARQAudioManager.eSfxType.SFX, dorvo.Transform, DriveOff);
            navigation.OnMovementDone += OnDorvoHome;
            // Parked, he is an obstacle to himself.
            IfAlive(dorvo.CharacterContext?.CurrentCharacterState as CharacterInactiveState)?.Leave(m_DorvoMovementToAnchor.Position);
        }
        StartTimer(TIMER_ID, Math.Min(VOController.GetClipLength(eVoiceOverData.FTUX_LIRRA_INTRO_DORVO_LEAVES_KESTAN), LongestGoodbye), OnEnd);
    }

    // Dorvo may get home only after the step is over.
    private void OnDorvoHome()
    {
        var dorvo = IfAlive(m_Dorvo);
        ForgetDorvo();
        Locator.Get<CharacterService>()?.OverrideSerializedData(CharacterName.DORVO, m_DorvoSnapAnchor.Position, m_DorvoSnapAnchor.Euler);
        if (dorvo is { IsCurrentCharacter: false })
        {
            // As he stands still, he is parked there.
            dorvo.Transform.Position = m_DorvoSnapAnchor.Position;
        }
    }

    private void ForgetDorvo()
    {
        ZARQAudioManager.Existing?.Stop3DSFX(DriveOff, this);
        IfAlive(m_Dorvo)?.GetCharacterController<NavigationController>()?.OnMovementDone -= OnDorvoHome;
        m_Dorvo = null;
    }
}
