using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Flow;
using Roded.Touches;
using Roded.UI.Components;
using ZARQ.Animation;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Entity;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Progression;

/// <summary>
/// The gift that comes out of the meter, wants to be tapped, and opens into something new in the town. While it fills the
/// picture the pup travels to the new thing; the gift makes way when it is open and the pup has arrived.
/// </summary>
public partial class CharacterItemPayoff : BaseItemPayoff
{
    public const double CAMERA_STAB_TRIGGER_TIME = 0.1;
    public const string START_PAYOFF_TRIGGER = "StartPayoff";
    public const string OPEN_GIFT_TRIGGER = "OpenGift";
    public const string END_PAYOFF_TRIGGER = "EndPayoff";
    public const string SUPER_TREAT_PARAM = "SuperTreat";

    // The display is 768 units high, the gift's own picture 2.
    private const float DisplayToGift = 1 / 384f;

    private const float FlightSeconds = 0.62f;

    private const string ColorProperty = "_Color";

    [Authored, Needed]
    protected GiftCrateVisual m_GiftRenderer;

    [Authored]
    protected SceneObject m_GiftRendererVisual;

    [Authored]
    protected List<CounterUIWithGiftCrateUIHandler.CratePerLocation> m_OverridePerLocationGiftRenderer = [];

    /// <summary>Lets the gift begin where the meter's crate stands.</summary>
    [Authored, Needed]
    protected AnimationOffsetter m_GiftOffsetter;

    [Authored, Needed]
    protected AnimationController m_PayoffAnimator;

    [Authored, Needed]
    protected Transform m_ItemAnchor;

    [Authored, Needed]
    protected UIButton m_FullScreenButton;

    [Authored, Needed]
    protected TimelinePlayer m_ItemRevealSequence;

    [Authored]
    protected Material m_LockedHologramMaterial;

    [Authored]
    protected Material m_WhiteRevealMaterial;

    /// <summary>Bursts under the pup with the last treat.</summary>
    [Authored, Needed]
    protected TimelinePlayer m_GroundEffect;

    [Authored, Needed]
    protected ParticleEmitter m_Fireworks;

    /// <summary>Moved by the timeline of the reveal.</summary>
    [Authored]
    protected Color m_WhiteRevealColour = Color.White;

    /// <summary>Moved by the timeline of the reveal.</summary>
    [Authored]
    protected Vector3 m_ItemScale = Vector3.One;

    [Authored]
    protected MeshRenderer m_SuperTreat;

    [Authored]
    protected Material m_DinoTreatMaterial;

    [Authored]
    protected Material _knightTreatMaterial;

    private GiftCrateVisual m_ActiveGiftCrateVisual;
    private CounterUIWithGiftCrateUIHandler.CratePerLocation m_ActiveCustomCrate;
    private AssetHandle<SceneObject> m_ItemVisualHandle;
    private string m_ItemVisualKey;
    private Tween m_Flight;
    private Action m_OnItemRevealStarted;
    private bool m_GiftItemInstantiated;
    private bool m_GiftOpenPending;
    private bool m_GiftItemShown;
    private bool m_HasTriggeredCameraStab;
    private bool m_IsSuperTreatPayoff;

    /// <summary>Raised at the next reveal; then all handlers are removed.</summary>
    public event Action OnItemRevealStarted { add => Handlers.AddOnce(ref m_OnItemRevealStarted, value); remove => m_OnItemRevealStarted -= value; }

    public override Material PayoffRevealMaterial => IfAlive(m_WhiteRevealMaterial);

    [AliveOrNull]
    public Material LockedHologramMaterial => m_LockedHologramMaterial;

    /// <summary>There is no item in the gift.</summary>
    public bool IsSuperTreatPayoff => m_IsSuperTreatPayoff;

    private static World CurrentWorld => Locator.Get<SandboxAreaService>()?.CurrentWorldType ?? World.NONE;

    public override void Initialize(ItemProgressionService itemProgressionService)
    {
        base.Initialize(itemProgressionService);
        SetCurrentGiftVisual();
        m_PayoffAnimator.Initialize(null);
        m_PayoffAnimator.OnAnimationEntered += OnPayoffAnimationStarted;
        m_PayoffAnimator.OnAnimationExited += OnPayoffAnimationComplete;
        m_GiftRenderer.Initialize();
        m_OverridePerLocationGiftRenderer.ForEach(static crate => crate.m_GiftRenderer.Initialize());
        InitializeSeasonal();
        // Switched on once, so that it gets ready.
        m_FullScreenButton.SceneObject.SetActive(true);
        m_FullScreenButton.SceneObject.SetActive(false);
    }

    public override void Dispose()
    {
        DisposeSeasonal();
        base.Dispose();
        m_ItemRevealSequence.Stopped -= OnItemRevealSequenceComplete;
        m_OnItemRevealStarted = null;
        TimerService.TryCleanUpTimer(PAY_OFF_END_DELAY_TIMER_ID);
        m_PayoffAnimator.Dispose();
        m_Flight?.Kill();
        ReleaseItemVisual();
        m_GiftRenderer.Dispose();
        m_OverridePerLocationGiftRenderer.ForEach(static crate => crate.m_GiftRenderer.Dispose());
    }

    public override void UpdatePayoff(float deltaTime)
    {
        if (!m_ItemRevealSequence.IsPlaying && m_GroundEffect.IsPlaying)
        {
            UpdateGroundEffect(deltaTime);
        }
        if (!IsPlaying)
        {
            return;
        }
        TimelineUtility.AdvanceTimeline(m_ItemRevealSequence, deltaTime);
        IfAlive(m_WhiteRevealMaterial)?.SetColor(ColorProperty, m_WhiteRevealColour);
        m_ActiveItemPayoffs.ForEach(item => IfAlive(item)?.SetScale(m_ItemScale));
    }

    public override void LateUpdatePayoff(float deltaTime)
    {
        if (Alive(m_ActiveGiftCrateVisual) && m_ActiveGiftCrateVisual.SceneObject.ActiveInHierarchy)
        {
            m_GiftOffsetter.LateUpdateOffsetter(deltaTime);
        }
    }

    public override void StartPayoff(LockedItemEntityData entity, Action<string> onPayoffComplete, bool isCollectedSuperTreat)
    {
        base.StartPayoff(entity, onPayoffComplete, isCollectedSuperTreat);
        SetCurrentGiftVisual();
        m_IsSuperTreatPayoff = entity is null || isCollectedSuperTreat;
        if (m_IsSuperTreatPayoff)
        {
            ShowSuperTreat();
            if (CurrentCharacter is { } winner)
            {
                LightFireworks(winner.Transform.Position);
            }
            // Eaten on a screen of its own.
            FlowManager.Existing?.TriggerAction(FlowConstants.FlowActions.GO_TO_TREAT_REWARD, m_IsSeasonal ? PrepareSeasonalTreat() : null);
            EndPayOff();
            LetEverybodyCheer();
            return;
        }
        IfAlive(m_SuperTreat)?.SceneObject.SetActive(false);
        IfAlive(m_SeasonalSuperTreatAnchor)?.SceneObject.SetActive(false);
        TouchManager.Existing?.AddToAllowableTouches(m_FullScreenButton.TouchHandler, this);
        m_PayoffAnimator.SceneObject.SetActive(true);
        m_PayoffAnimator.SetBool(SUPER_TREAT_PARAM, false);
        m_PayoffAnimator.SetTrigger(START_PAYOFF_TRIGGER);
        m_PayoffAnimator.Animator?.Evaluate(0);
        AimAtMeter();
    }

    /// <summary>Loads the picture of the next prize, which the gift shows while it opens.</summary>
    public void SetNextItem(string loadingVisualKey)
    {
        if (m_ItemVisualHandle is { IsValid: true } && !string.IsNullOrEmpty(m_ItemVisualKey) && m_ItemVisualKey == loadingVisualKey)
        {
            return;
        }
        ReleaseItemVisual();
        if (string.IsNullOrEmpty(loadingVisualKey))
        {
            m_GiftItemInstantiated = true;
            return;
        }
        m_ItemVisualKey = loadingVisualKey;
        m_ItemVisualHandle = Loading.InstantiateAsync(loadingVisualKey, m_ItemAnchor);
        m_ItemVisualHandle.Completed += OnItemVisualDone;
    }

    public void TriggerLastTreatEffect()
    {
        if (CurrentCharacter is { } pup)
        {
            m_GroundEffect.Transform.Position = pup.Transform.Position;
        }
        PlayFromStart(m_GroundEffect);
        m_HasTriggeredCameraStab = false;
        SFX.Play("ZARQ_PO_MeterCollapse");
    }

    public void SetCharacter(CharacterName character, bool allRewardsUnlocked)
    {
        if (!IsPlaying && !m_IsSeasonal)
        {
            // Which of them comes next is known only when it comes.
            IfAlive(m_GiftRenderer)?.SetCharacter(character, allRewardsUnlocked);
            m_OverridePerLocationGiftRenderer.ForEach(crate => IfAlive(crate.m_GiftRenderer)?.SetCharacter(character, allRewardsUnlocked));
        }
    }

    /// <summary>Called by the timeline of the reveal.</summary>
    public void TriggerItemRevealSFX() => SFX.Play(Choose(SeasonalProgression is { } progression ? SeasonalItems?.GetPayoffRevealSFX(progression.CurrentCurrency) : null, "ZARQ_PO_NewItemIn"));

    /// <summary>Called by the animator when the gift is open.</summary>
    public void OnGiftItemShown()
    {
        m_GiftItemShown = true;
        TryHideLoadingScreen();
    }

    protected override void EndPayOff()
    {
        base.EndPayOff();
        if (!m_IsSeasonal)
        {
            GameEventDispatcher.DispatchEvent(new GiftGameEvent { IsOver = true });
        }
        CurrentCharacter?.EndPayoff();
        TouchManager.Existing?.RemoveFromAllowableTouches(m_FullScreenButton.TouchHandler);
    }

    protected override void SetRewardTelemetryData(LockBadgeController badge)
    {
        if (!m_IsSeasonal)
        {
            base.SetRewardTelemetryData(badge);
        }
    }

    protected override void OnCharacterArrived(Character pup)
        => PayoffGuests.Gather(pup, m_ActiveItemPayoffs.Count > 0 ? m_ActiveItemPayoffs[0].RootPosition : pup.Transform.Position);

    protected override void TryHideLoadingScreen()
    {
        base.TryHideLoadingScreen();
        if (m_GiftItemShown && m_PayoffAreaLoaded)
        {
            m_PayoffAnimator.SetTrigger(END_PAYOFF_TRIGGER);
        }
    }

    private static void LetEverybodyCheer()
    {
        CurrentCharacter?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.SANDBOX_ACTIVITY_PAYOFF);
        PayoffGuests.Cheer();
    }

    private static void PlayFromStart(TimelinePlayer timeline)
    {
        timeline.Time = 0;
        timeline.Evaluate();
        timeline.Play();
    }

    private static string Choose(string own, string usual) => string.IsNullOrEmpty(own) ? usual : own;

    private void ShowSuperTreat()
    {
        if (m_IsSeasonal || !Alive(m_SuperTreat))
        {
            return;
        }
        var ofThisWorld = (string)CurrentWorld switch
        {
            nameof(World.SAUR_VALE) => m_DinoTreatMaterial,
            nameof(World.GRANDHOLM_CASTLE) => _knightTreatMaterial,
            _ => null,
        };
        m_SuperTreat.Material = IfAlive(ofThisWorld) ?? IfAlive(Locator.Get<CharacterProgressionService>()?.SuperTreatMaterial) ?? m_SuperTreat.Material;
        m_SuperTreat.SceneObject.SetActive(true);
    }

    private void UpdateGroundEffect(float deltaTime)
    {
        if (CurrentCharacter is { } pup)
        {
            m_GroundEffect.Transform.Position = pup.Transform.Position;
        }
        TimelineUtility.AdvanceTimeline(m_GroundEffect, deltaTime);
        if (!m_HasTriggeredCameraStab && m_GroundEffect.Time > CAMERA_STAB_TRIGGER_TIME)
        {
            m_HasTriggeredCameraStab = true;
            Locator.Get<SandboxCameraService>()?.TriggerCameraStab();
        }
    }

    private void AimAtMeter()
    {
        if (IfAlive(m_ItemProgressionService)?.UIHandler?.GiftCrate is not { } crate)
        {
            return;
        }
        var gift = m_GiftOffsetter.Transform;
        m_GiftOffsetter.SetOffsets(
            m_PayoffAnimator.Transform.Position + crate.Position * DisplayToGift - gift.Position,
            crate.LossyScale.X * DisplayToGift / gift.LossyScale.X,
            crate.Rotation * gift.Rotation.Inverse);
        m_Flight?.Kill();
        SetFlight(1);
        m_Flight = Tweens.To(() => m_GiftOffsetter.m_PositionRatio, SetFlight, 0, FlightSeconds).WithEase(Ease.InOutSine);
    }

    private void SetFlight(float ratio)
        => m_GiftOffsetter.m_PositionRatio = m_GiftOffsetter.m_ScaleRatio = m_GiftOffsetter.m_RotationRatio = ratio;

    private void SetCurrentGiftVisual()
    {
        (m_ActiveGiftCrateVisual, m_ActiveCustomCrate) = (m_GiftRenderer, null);
        var world = CurrentWorld;
        foreach (var crate in m_OverridePerLocationGiftRenderer)
        {
            var isHere = crate.m_WorldType == world;
            IfAlive(crate.m_AssetVisual)?.SceneObject.SetActive(isHere);
            if (isHere)
            {
                (m_ActiveGiftCrateVisual, m_ActiveCustomCrate) = (crate.m_GiftRenderer, crate);
            }
        }
        IfAlive(m_GiftRendererVisual)?.SetActive(m_ActiveGiftCrateVisual == m_GiftRenderer);
    }

    // Without its visual the gift has to open all the same.
    private void OnItemVisualDone(AssetHandle<SceneObject> handle)
    {
        if (handle != m_ItemVisualHandle)
        {
            return;
        }
        if (Alive(handle.Result))
        {
            handle.Result.ChangeLayersRecursively(m_ItemAnchor.SceneObject.Layer);
            handle.Result.SetActive(false);
        }
        m_GiftItemInstantiated = true;
        if (m_GiftOpenPending)
        {
            m_GiftOpenPending = false;
            EnableButton();
        }
    }

    private void ReleaseItemVisual()
    {
        m_ItemVisualHandle?.Release();
        (m_ItemVisualHandle, m_ItemVisualKey) = (null, null);
        m_GiftItemInstantiated = false;
    }

    private void OnPayoffAnimationStarted(string stateID)
    {
        switch (stateID)
        {
            case OPEN_GIFT_TRIGGER when m_ActiveCustomCrate is { } crate:
                IfAlive(crate.m_OpenAnimator)?.SetTrigger(crate.m_OpenTrigger);
                break;
            case END_PAYOFF_TRIGGER:
                Locator.Get<SandboxCameraService>()?.TurnOnMainCamera();
                if (m_ActiveItemPayoffs.Count > 0)
                {
                    StartReveal();
                }
                else
                {
                    Devorni.LogError("Couldn't find any world items to unlock!");
                }
                break;
        }
    }

    private void OnPayoffAnimationComplete(string stateID)
    {
        switch (stateID)
        {
            case START_PAYOFF_TRIGGER:
                OnGiftOnScreen();
                break;
            case OPEN_GIFT_TRIGGER:
                OnGiftItemShown();
                break;
            case END_PAYOFF_TRIGGER:
                OnGiftGone();
                break;
        }
    }

    private void OnGiftOnScreen()
    {
        IfAlive(m_ItemProgressionService)?.UIHandler?.OnLoadingScreenShown();
        SetupCamera();
        m_GiftItemShown = m_GiftOpenPending = false;
        TeleportCharacter();
        if (m_GiftItemInstantiated)
        {
            EnableButton();
        }
        else
        {
            m_GiftOpenPending = true;
        }
        Locator.Get<SandboxCameraService>()?.TurnOffMainCamera();
    }

    private void EnableButton()
    {
        m_FullScreenButton.SceneObject.SetActive(true);
        m_FullScreenButton.ButtonFiredResponse -= OnButtonFired;
        m_FullScreenButton.ButtonFiredResponse += OnButtonFired;
    }

    private void OnButtonFired()
    {
        m_FullScreenButton.ButtonFiredResponse -= OnButtonFired;
        m_FullScreenButton.SceneObject.SetActive(false);
        IfAlive(m_ItemVisualHandle?.Result)?.SetActive(true);
        m_PayoffAnimator.SetTrigger(OPEN_GIFT_TRIGGER);
        SFX.Play(Choose(SeasonalItems?.GetOpenGiftSFX(), "ZARQ_PO_TechCrateOpen"));
        ZARQAudioManager.Existing?.PlaySFXWithMusicDucking(Choose(SeasonalItems?.GetPayoffJingle(), "ZARQ_Jingle_MediumPayoff"), 0, 2, 1);
    }

    private void StartReveal()
    {
        Handlers.RaiseAndForget(ref m_OnItemRevealStarted);
        m_ItemRevealSequence.Stopped += OnItemRevealSequenceComplete;
        PlayFromStart(m_ItemRevealSequence);
        CurrentCharacter?.StartRewardPayoff();
        var place = m_ActiveItemPayoffs[0].RootPosition;
        m_GroundEffect.Transform.Position = place;
        LightFireworks(place);
        Locator.Get<SandboxCameraService>()?.TriggerCameraShake();
    }

    private void LightFireworks(Vector3 place)
    {
        m_Fireworks.Transform.Position = place;
        m_Fireworks.Play();
    }

    private void OnGiftGone()
    {
        SeasonalProgression?.SetCurrentCurrency(ActiveSeason);
        m_PayoffAnimator.SceneObject.SetActive(false);
        ReleaseItemVisual();
        m_GiftItemShown = m_PayoffAreaLoaded = m_GiftOpenPending = false;
        if (m_ActiveCustomCrate is { m_CloseTrigger.Length: > 0 } crate)
        {
            IfAlive(crate.m_OpenAnimator)?.SetTrigger(crate.m_CloseTrigger);
        }
        if (m_ActiveItemPayoffs.Count == 0)
        {
            EndPayOff();
        }
    }

    private void OnItemRevealSequenceComplete(TimelinePlayer timeline)
    {
        m_ItemRevealSequence.Stopped -= OnItemRevealSequenceComplete;
        SpeakOfSeasonalPrize();
        m_ActiveItemPayoffs.ForEach(static item => IfAlive(item)?.OnRevealComplete());
        LetEverybodyCheer();
        TriggerEndPayoff();
    }
}
