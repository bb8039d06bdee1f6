using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A bag of treats in a tree. Each hit sends it to another branch, and the last one down to the ground.</summary>
public class PupTreatTreeInteractionController : WorldObjectInteractionController
{
    private const int DEFAULT_TOTAL_HIT = 7;

    // Seconds.
    private const float MOVE_DURATION = 0.5f;
    private const float FINAL_MOVE_DURATION = 1;

    /// <summary>Metres above the straight way.</summary>
    private const float MOVE_HEIGHT_STRENGHT = 1.5f;

    private static readonly List<string> TREAT_MOVEMENT_SFX = ["ZARQ_SB_TreatsBagMove_1", "ZARQ_SB_TreatsBagMove_2", "ZARQ_SB_TreatsBagMove_3"];

    [Authored]
    private int m_TotalHit = DEFAULT_TOTAL_HIT;

    /// <summary>The branches. An animal on a branch has a <see cref="TimelinePlayer"/>, which plays when the bag comes.</summary>
    [Authored]
    private List<Transform> m_Anchors = [];

    [Authored, Needed]
    private Transform m_FinalAnchor;

    [Authored, Needed]
    private Transform m_ObjectToHit;

    [Authored]
    private bool m_HideObjectToHitOnPayoff = true;

    [Authored]
    private ShootableBehavior m_ShootableBehavior;

    [Authored]
    private float m_MoveDuration = MOVE_DURATION;

    [Authored]
    private List<ParticleEmitter> m_FinalMoveDoneParticles = [];

    [Authored]
    private List<string> m_TreatHitSFXSequence = ["ZARQ_SB_TreatsBagHit_1", "ZARQ_SB_TreatsBagHit_2", "ZARQ_SB_TreatsBagHit_3", "ZARQ_SB_TreatsBagHit_4"];

    private readonly List<int> m_AnchorIndexesBag = [];
    private int m_CurrentHitCount;
    private Transform m_CurrentAnchor;
    private float m_StartHeight;
    private Vector3 m_InitialObjectPosition;
    private Vector3 m_InitialObjectEulerAngle;
    private TweenSequence m_MoveToNextAnchorSequence;
    private bool m_AllHitsDone;

    private bool IsLastHitDone => m_CurrentHitCount >= m_TotalHit;

    private bool IsMoving => m_MoveToNextAnchorSequence is { IsPlaying: true };

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        (m_InitialObjectPosition, m_InitialObjectEulerAngle) = (m_ObjectToHit.Position, m_ObjectToHit.Euler);
        worldObject.WorldObjectTouchReceiver?.SetIsHandlingTouch(true, false, false);
    }

    public override void Dispose()
    {
        m_MoveToNextAnchorSequence?.Kill();
        StopListening();
        base.Dispose();
    }

    public override void Cancel()
    {
        base.Cancel();
        m_CurrentHitCount = 0;
        m_MoveToNextAnchorSequence?.Kill();
        (m_ObjectToHit.Position, m_ObjectToHit.Euler) = (m_InitialObjectPosition, m_InitialObjectEulerAngle);
        _worldObject.WorldObjectTouchReceiver?.SetIsHandlingTouch(true);
    }

    protected override void OnCharacterReadyToStartInteraction()
    {
        // From now on a touch is a shot: only the bag and the branches take it.
        _worldObject.WorldObjectTouchReceiver?.SetIsHandlingTouch(false, true, true);
        m_CurrentHitCount = 0;
        base.OnCharacterReadyToStartInteraction();
        if (Alive(m_ShootableBehavior))
        {
            m_ShootableBehavior.OnShootSequenceStart += OnShootStarted;
            m_ShootableBehavior.OnShootSequenceDone += OnHit;
        }
    }

    protected override void OnInteractionDoneOrCanceled()
    {
        base.OnInteractionDoneOrCanceled();
        StopListening();
        _worldObject.WorldObjectTouchReceiver?.SetIsHandlingTouch(true, false, false);
        m_AllHitsDone = false;
    }

    /// <summary>The bag flies in an arc.</summary>
    protected virtual void UpdateVelocity()
    {
        var progress = Maths.Clamp01(m_MoveToNextAnchorSequence?.ElapsedRatio ?? 1);
        var height = m_StartHeight + progress * (m_CurrentAnchor.Position.Y - m_StartHeight)
            + MOVE_HEIGHT_STRENGHT - MOVE_HEIGHT_STRENGHT * (2 * progress - 1) * (2 * progress - 1);
        if (!float.IsNaN(height))
        {
            m_ObjectToHit.Position = m_ObjectToHit.Position with { Y = height };
        }
    }

    protected virtual void OnArrived()
    {
        if (IsLastHitDone)
        {
            OnAllHitDone();
        }
        else
        {
            m_CurrentAnchor.SceneObject.GetComponent<TimelinePlayer>()?.Play();
            IfAlive(m_ShootableBehavior)?.ShowTargetHint();
        }
    }

    protected virtual void PlayObjectMovementSFX()
    {
        if (IsLastHitDone)
        {
            SFX.Play("ZARQ_SB_TreatsBagFall");
        }
        else
        {
            SFX.PlayRandom(TREAT_MOVEMENT_SFX);
        }
    }

    private void OnShootStarted()
    {
        if (m_CurrentHitCount + 1 >= m_TotalHit)
        {
            HideCancelButton();
        }
    }

    private void OnHit(ShootableBehavior target)
    {
        if (IsMoving || m_AllHitsDone)
        {
            return;
        }
        if (m_CurrentHitCount < m_TreatHitSFXSequence.Count)
        {
            SFX.Play(m_TreatHitSFXSequence[m_CurrentHitCount]);
        }
        m_CurrentHitCount++;
        if (IsLastHitDone && IfAlive(m_CharacterService)?.CurrentCharacter?.CharacterContext is { } pup)
        {
            pup.ClearActionQueue();
            pup.AddStateToActionQueue(eCharacterStateID.NOT_MOVABLE);
        }
        MoveToNextAnchor();
    }

    private Transform GetNextPositionIndex()
    {
        if (IsLastHitDone || m_Anchors.Count == 0)
        {
            return m_FinalAnchor;
        }
        if (m_AnchorIndexesBag.Count == 0)
        {
            m_AnchorIndexesBag.AddRange(Enumerable.Range(0, m_Anchors.Count));
        }
        var index = m_AnchorIndexesBag.GetRandomValue(0);
        m_AnchorIndexesBag.Remove(index);
        return m_Anchors[index];
    }

    private void MoveToNextAnchor()
    {
        m_CurrentAnchor = GetNextPositionIndex();
        PlayObjectMovementSFX();
        m_StartHeight = m_ObjectToHit.Position.Y;
        var duration = IsLastHitDone ? FINAL_MOVE_DURATION : m_MoveDuration;
        var (from, to) = (m_ObjectToHit.Position, m_CurrentAnchor.Position);
        m_MoveToNextAnchorSequence?.Kill();
        m_MoveToNextAnchorSequence = Tweens.Sequence()
            .Append(Tweens.To(() => 0f, ratio => MoveAcross(from, to, ratio), 1, duration).WithEase(Ease.Linear))
            .Join(m_ObjectToHit.TweenRotation(m_CurrentAnchor.Euler, duration).WithEase(Ease.Linear));
        m_MoveToNextAnchorSequence.OnCompleted(OnArrived);
    }

    private void MoveAcross(Vector3 from, Vector3 to, float ratio)
    {
        var place = Vector3.Lerp(from, to, ratio);
        m_ObjectToHit.Position = m_ObjectToHit.Position with { X = place.X, Z = place.Z };
        UpdateVelocity();
    }

    private void OnAllHitDone()
    {
        if (m_AllHitsDone)
        {
            return;
        }
        m_AllHitsDone = true;
        m_FinalMoveDoneParticles.ForEach(static particles => IfAlive(particles)?.Play());
        SFX.Play("ZARQ_WR_Success");
        if (m_HideObjectToHitOnPayoff)
        {
            m_ObjectToHit.SceneObject.SetActive(false);
        }
        _worldObject.ForceEndCurrentState();
    }

    private void StopListening()
    {
        if (Alive(m_ShootableBehavior))
        {
            m_ShootableBehavior.OnShootSequenceStart -= OnShootStarted;
            m_ShootableBehavior.OnShootSequenceDone -= OnHit;
        }
    }
}
