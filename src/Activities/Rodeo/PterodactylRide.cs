using System.Globalization;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Assets;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>
/// A ride through the air: each tap is a flap, and each ring that the pup flies through is a point. The interaction of the object tells of
/// its end.
/// </summary>
public sealed class PterodactylRodeoGameplayBehaviour : RodeoMinigameBehaviour
{
    private const string PERCENT_SCORE = "percent_score";

    /// <summary>How high it flies.</summary>
    [Authored, Needed]
    private CurveControlledMovementBehaviour m_PterodactylMovement;

    [Authored, Needed]
    private WorldObjectState m_WinState;

    [Authored, Needed]
    private WorldObjectState m_CancelState;

    /// <summary>The thing with which the score is saved.</summary>
    [Authored]
    private WorldObjectData m_SaveToData;

    [Authored]
    private AnimationController m_AnimationController;

    [Authored]
    private string m_RingSuccessAnimationTrigger = "BarrelRoll";

    public override void OnJumpSuccess()
    {
        base.OnJumpSuccess();
        IfAlive(m_AnimationController)?.SetTrigger(m_RingSuccessAnimationTrigger);
    }

    // Every flap counts, also one during another.
    protected override void TriggerJump()
    {
        m_PterodactylMovement.TriggerBehavior();
        OnJumpTriggered();
    }

    protected override void OnTapUILoaded(UIHandler control)
    {
        base.OnTapUILoaded(control);
        TapUIHandler?.SetHintEnabled = false;
    }

    protected override void SendCompletedTelemetry() => SaveScore(100);

    protected override void SendCancelTelemetryEvent() => SaveScore(m_ScoreTarget > 0 ? (int)(100f * CurrentScore / m_ScoreTarget) : 0);

    // The camera shows where the pterodactyl lands, so there is no cut.
    protected override void TriggerPayoff() => OnBoneTransitionShown();

    protected override void OnBoneTransitionShown()
    {
        Locator.Get<LoadingScreenService>()?.HideLoadingScreen();
        var next = DidCancelRodeo ? m_CancelState : m_WinState;
        CleanUpMinigame();
        MoveTargetsOn();
        CurrentWorldObject?.Context.SetState(next);
        ResetMinigame();
    }

    private void SaveScore(int percent) => IfAlive(m_SaveToData)?.SetCustomData(PERCENT_SCORE, percent.ToString(CultureInfo.InvariantCulture));
}

/// <summary>A ring that brings a point when the pup flies through it, or the zone beside it, which tells of a miss.</summary>
public sealed class PterodactylRodeoHoopDetectionBehaviour : RodeoJumpDetectionBehaviour
{
    /// <summary>The name of the collider that counts.</summary>
    private const string PTERO_COLLIDER_NAME = "DetectionCollider";

    /// <summary>Has the particles that a ring bursts into, loaded when they are first needed.</summary>
    [Authored]
    private LocalAssetAnchor m_SuccessParticleAnchor;

    [Authored]
    private bool m_IsMissZoneTrigger;

    [Authored]
    private WorldObjectBehavior m_BehaviourToTriggerOnMiss;

    protected override void OnTriggerEntered(Contact contact)
    {
        base.OnTriggerEntered(contact);
        if (contact.Other.SceneObject.Name != PTERO_COLLIDER_NAME)
        {
            return;
        }
        if (m_IsMissZoneTrigger)
        {
            IfAlive(m_BehaviourToTriggerOnMiss)?.TriggerBehavior();
        }
        else
        {
            OnJumpSuccess();
        }
    }

    protected override void OnJumpSuccess()
    {
        if (!Alive(m_DetectionParticleSystem) && Alive(m_SuccessParticleAnchor))
        {
            m_SuccessParticleAnchor.DoLoad();
            m_DetectionParticleSystem = m_SuccessParticleAnchor.ParticleSystem;
        }
        base.OnJumpSuccess();
    }
}

/// <summary>Puts a copy of the pup on the pterodactyl, on foot, for the length of the ride.</summary>
public sealed class PterodactylRodeoController : WorldObjectBaseController
{
    [Authored]
    private string m_StartActivityId = "StartPterodactylRide";

    [Authored]
    private string m_EndActivityId = "EndPterodactylRide";

    [Authored, Needed]
    private Transform m_PupVisualsAnchor;

    private AssetVisual m_PupAssetVisual;

    public override void Dispose()
    {
        base.Dispose();
        UnloadPupVisuals();
    }

    public void LoadPupVisuals()
    {
        UnloadPupVisuals();
        var pups = Locator.Get<CharacterService>();
        var pup = IfAlive(pups)?.CurrentCharacter;
        var onFoot = pup is { IsOnFoot: false } ? pups.GetCharacterOtherForm(pup) : pup;
        if (IfAlive(onFoot)?.AssetVisual is { } looks)
        {
            m_PupAssetVisual = Instantiate(looks, m_PupVisualsAnchor);
            m_PupAssetVisual.SceneObject.SetActive(true);
            m_PupAssetVisual.Transform.SetLocalPose(default, Quaternion.Identity);
        }
    }

    public void UnloadPupVisuals()
    {
        if (Alive(m_PupAssetVisual))
        {
            Life.Destroy(m_PupAssetVisual.SceneObject);
        }
        m_PupAssetVisual = null;
    }

    protected override void OnStateBegin(string state)
    {
        if (state == m_StartActivityId)
        {
            LoadPupVisuals();
        }
        else if (state == m_EndActivityId)
        {
            UnloadPupVisuals();
        }
    }
}
