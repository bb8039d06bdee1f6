using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Audio;
using Roded.Pausing;
using ZARQ.Cameras;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Services.Minigames;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Zones;

namespace ZARQ.Minigames.YOLF;

/// <summary>Hens are driven home until all are in their coop.</summary>
public sealed class YOLFGameplayState : ScoredGameplayState
{
    private const string MegaphoneSound = "ZARQ_Spec_MegaphoneActivate";
    private const string OutroMoves = "Animation Track";
    private const string OutroActs = "Animator Track (1)";

    /// <summary>Seconds until everything goes faster.</summary>
    private const float HurryAfter = 60;

    // In metres: so much of the ground is in the picture before a pup that drives towards the eye, and on both sides of it.
    private const float SeenBefore = 5.5f;
    private const float SeenBeside = 8;

    // In metres: so much less one sees before a pup that drives away, at the near end of the meadow and at the coop.
    private const float HiddenAhead = 2.5f;
    private const float HiddenAtCoop = 4;

    // In metres from the edge of the picture: only then a hen is back in it.
    private const float BackInSight = 2.5f;

    /// <summary>Seconds for which the pup stands still until everybody is shown.</summary>
    private const float ThinksLong = 9;

    /// <summary>Seconds from the pup to everybody.</summary>
    private const float LookRoundSeconds = 1.4f;

    [Authored, Needed]
    private ChickenCoopArea m_ChickenCoopArea;

    [Authored, Needed]
    private ChickenFlockHandler m_ChickenFlockHandler;

    [Authored, Needed]
    private ChickenHintHandler m_ChickenHintHandler;

    [Authored]
    private HomesickChickens m_HomesickChickens;

    [Authored]
    private TeasingChickens m_TeasingChickens;

    [Authored]
    private List<WallCollider> m_WallColliders = [];

    /// <summary>All hens, which the walls can steer.</summary>
    [Authored]
    private List<RigidBody> m_Chickens = [];

    /// <summary>The film at the end, in which the last hen to come home appears.</summary>
    [Authored]
    private TimelinePlayer m_OutroTimeline;

    /// <summary>Lamps on the coop, one for each hen.</summary>
    [Authored, Needed]
    private ChickenCounter m_ChickenCounter;

    /// <summary>How much faster the hens are at the end.</summary>
    [Authored]
    private float m_Hurry = 1.3f;

    /// <summary>Seconds from one of the two cameras to the other.</summary>
    [Authored]
    private float m_MixingCameraLerpingTime = 3;

    [Authored]
    private string m_GameplayCameraMixingCameraName = "";

    /// <summary>How the camera is turned at the near end of the meadow, and at the far one.</summary>
    [Authored]
    private Vector3 m_MinimumGameplayAngle;

    /// <inheritdoc cref="m_MinimumGameplayAngle"/>
    [Authored]
    private Vector3 m_MaximumGameplayAngle;

    /// <summary>The near and the far end of the meadow.</summary>
    [Authored, Needed]
    private Transform m_MinimumAngleThreshold;

    /// <inheritdoc cref="m_MinimumAngleThreshold"/>
    [Authored, Needed]
    private Transform m_MaximumAngleThreshold;

    /// <summary>Shows all hens to a player who has lost sight of them.</summary>
    [Authored, Needed]
    private MeadowCamera _meadowCamera;

    private readonly Dictionary<RigidBody, ChickenBehaviour> m_ChickenMap = [];
    private readonly List<Transform> _everybody = [];
    private Character m_Dorvo;
    private MinigameCameraService m_CameraService;
    private MixingCamera m_GameplayMixingCamera;
    private float m_LerpTime;
    private float _overview;
    private bool _isLookingRound;
    private float _stands;
    private int m_ChickenSaved;
    private int m_MaxChickens;
    private bool m_HasCleanedUp = true;

    public int ChickensSaved => m_ChickenSaved;

    // How far the pup is from the near end of the meadow, up to 1 at the far one.
    private float Along
    {
        get
        {
            var (near, far) = (m_MinimumAngleThreshold.Position.Z, m_MaximumAngleThreshold.Position.Z);
            return near == far ? 0 : Maths.Clamp01((m_Dorvo.Transform.Position.Z - near) / (far - near));
        }
    }

    [AliveOrNull]
    private YOLFView View => CurrentMinigameContext?.CurrentView as YOLFView;

    public override void OnBegin()
    {
        base.OnBegin();
        m_ChickenFlockHandler.Initialize();
        m_ChickenHintHandler.Initialize();
        m_ChickenSaved = 0;
        SetMaxChickens(View?.ChickenCount ?? 0);
        SetupWalls();
        m_ChickenCoopArea.OnChickenEnterCoop += OnChickenSaved;
        m_Dorvo = Locator.Get<CharacterService>()?.CurrentCharacter;
        m_CameraService = Locator.Get<MinigameCameraService>();
        m_GameplayMixingCamera = IfAlive(m_CameraService)?.GetVirtualCamera(m_GameplayCameraMixingCameraName)?.GetComponent<MixingCamera>();
        FindOnPup<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.ARM_OUT);
        AudioManager.Existing?.PlaySFX(MegaphoneSound);
        Locator.Get<TouchNavigationService>()?.IsNavigationEnabled = true;
        FindOnPup<DorvoBarkController>()?.OnEnterGameplayState();
        m_HasCleanedUp = false;
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (PauseManager.Instance.IsPaused)
        {
            return;
        }
        if (m_ChickenMap.Count < m_MaxChickens)
        {
            SetupWalls();
        }
        m_ChickenCoopArea.UpdateArea();
        if (m_HasCleanedUp || m_ChickenSaved >= m_MaxChickens)
        {
            return;
        }
        m_ChickenFlockHandler.UpdateHandler();
        m_ChickenHintHandler.UpdateHandler(deltaTime);
        IfAlive(m_HomesickChickens)?.UpdateHandler(deltaTime, m_ChickenMap.Values, m_MaxChickens);
        if (Alive(m_Dorvo))
        {
            IfAlive(m_TeasingChickens)?.UpdateHandler(deltaTime, m_ChickenMap.Values, m_MaxChickens - m_ChickenSaved, m_Dorvo.Transform);
        }
        m_WallColliders.ForEach(wall => wall.UpdateCollider(deltaTime));
        UpdateHurry();
        UpdateCharacterDirection(deltaTime);
        UpdateOverview(deltaTime);
        UpdateCameraAngle();
        UpdateCharacterLookAt();
    }

    public override void Dispose()
    {
        base.Dispose();
        if (m_HasCleanedUp)
        {
            return;
        }
        m_HasCleanedUp = true;
        if (Alive(m_ChickenCoopArea))
        {
            m_ChickenCoopArea.OnChickenEnterCoop -= OnChickenSaved;
            m_ChickenCoopArea.Dispose();
        }
        IfAlive(m_ChickenFlockHandler)?.Dispose();
        IfAlive(m_ChickenHintHandler)?.Dispose();
        m_WallColliders.ForEach(static wall => IfAlive(wall)?.Dispose());
        m_ChickenMap.Clear();
        (m_GameplayMixingCamera, m_Dorvo, m_CameraService) = (null, null, null);
    }

    [AliveOrNull]
    private T FindOnPup<T>() where T : BaseCharacterController => IfAlive(m_Dorvo)?.GetCharacterController<T>();

    private void SetupWalls()
    {
        foreach (var body in m_Chickens)
        {
            if (body.GetComponent<WorldObject>()?.Context?.GetActiveBehaviour<ChickenBehaviour>() is { } chicken)
            {
                m_ChickenMap[body] = chicken;
            }
        }
        m_WallColliders.ForEach(wall => wall.Initialize(m_ChickenMap));
    }

    private void SetMaxChickens(int count)
    {
        m_MaxChickens = count;
        SetGoal(count);
        m_ChickenCounter.SetDotCount(count);
    }

    private void BringMore()
    {
        View?.BringMore(m_MoreForQuickPlayers);
        if (View is { } view && view.ChickenCount > m_MaxChickens)
        {
            SetMaxChickens(view.ChickenCount);
            VOController.PlayVoiceOver(m_MoreVO);
        }
    }

    private void UpdateHurry()
    {
        if (PlayTime >= HurryAfter || m_ChickenSaved * 2 >= m_MaxChickens)
        {
            foreach (var chicken in m_ChickenMap.Values)
            {
                chicken.Hurry = m_Hurry;
            }
        }
    }

    // When the pup runs towards the camera, the view changes to show more of the ground before it.
    private void UpdateCharacterDirection(float deltaTime)
    {
        if (!Alive(m_GameplayMixingCamera) || FindOnPup<NavigationController>() is not { } driving || driving.Velocity.LengthSquared == 0)
        {
            return;
        }
        var step = m_Dorvo.Transform.Forward.Z < 0 ? deltaTime : -deltaTime;
        m_LerpTime = Math.Clamp(m_LerpTime + step, 0, m_MixingCameraLerpingTime);
    }

    // A player who sees no hen any more, or doesn't know what to do, gets a view of all hens and the coop.
    private void UpdateOverview(float deltaTime)
    {
        if (!Alive(m_GameplayMixingCamera) || !Alive(m_Dorvo))
        {
            return;
        }
        var back = m_LerpTime / m_MixingCameraLerpingTime;
        var before = SeenBefore - (1 - back) * Maths.Lerp(HiddenAhead, HiddenAtCoop, Along);
        var inSight = float.NegativeInfinity;
        _everybody.Clear();
        _everybody.Add(m_Dorvo.Transform);
        foreach (var hen in m_ChickenMap.Values)
        {
            if (hen.IsInMeadow)
            {
                _everybody.Add(hen.Transform);
                var way = hen.Transform.Position - m_Dorvo.Transform.Position;
                // The picture is wider further away.
                inSight = MathF.Max(inSight, MathF.Min(before + way.Z, SeenBeside + way.Z * 0.7f - MathF.Abs(way.X)));
            }
        }
        _stands = FindOnPup<NavigationController>() is { Velocity.LengthSquared: > 0 } ? 0 : _stands + deltaTime;
        // No overview while hens tease the pup, as they come close by themselves.
        _isLookingRound = IfAlive(m_TeasingChickens) is not { IsTeasing: true } && (_stands > ThinksLong || inSight < (_isLookingRound ? BackInSight : 0));
        _overview = Maths.Clamp01(_overview + (_isLookingRound ? deltaTime : -deltaTime) / LookRoundSeconds);
        _meadowCamera.Show(_everybody, _overview == 0);
        var round = Maths.SmoothStep(0, 1, _overview);
        m_GameplayMixingCamera.SetWeight(0, (1 - round) * (1 - back));
        m_GameplayMixingCamera.SetWeight(1, (1 - round) * back);
        m_GameplayMixingCamera.SetWeight(2, round);
    }

    private void UpdateCameraAngle()
    {
        if (Alive(m_Dorvo) && Alive(m_GameplayMixingCamera))
        {
            m_GameplayMixingCamera.Transform.LocalEuler = Vector3.Lerp(m_MinimumGameplayAngle, m_MaximumGameplayAngle, Along);
        }
    }

    private void UpdateCharacterLookAt() => FindOnPup<CharacterLookAtController>()?.LookAtTarget = GetClosestChickenInRadius();

    [AliveOrNull]
    private Transform GetClosestChickenInRadius()
    {
        var (closest, shortest) = (default(Transform), float.PositiveInfinity);
        foreach (var zone in FindOnPup<ZoneDetectionCasterController>()?.CurrentDetectedZones ?? [])
        {
            if (zone is WorldObjectZoneDetectionReceiver { WorldObject: { } worldObject }
                && (worldObject.Transform.Position - m_Dorvo.Transform.Position).LengthSquared is var distance && distance < shortest)
            {
                (closest, shortest) = (worldObject.Transform, distance);
            }
        }
        return closest;
    }

    private void OnChickenSaved(WorldObject chicken)
    {
        m_ChickenSaved++;
        if (IsQuick(m_ChickenSaved, m_MaxChickens))
        {
            BringMore();
        }
        ShowScore(m_ChickenSaved, m_MaxChickens);
        m_ChickenCounter.UpdateCounter();
        if (m_ChickenSaved < m_MaxChickens)
        {
            // A hen that went home by itself doesn't show that the player knows what to do.
            if (!m_ChickenMap.Values.Any(hen => hen.IsHomesick && hen.CurrentWorldObject == chicken))
            {
                m_ChickenHintHandler.RestartTimer();
            }
        }
        else if (m_ChickenSaved == m_MaxChickens)
        {
            m_ChickenHintHandler.Stop();
            View?.HideHayBales();
            LinkChickenToOutroTimeline(chicken);
            View?.DifficultyData.SaveMinigameCompletion();
            OnEnd();
            IfAlive(m_Dorvo)?.SceneObject.SetActive(false);
        }
    }

    private void LinkChickenToOutroTimeline(WorldObject chicken)
    {
        if (!Alive(m_OutroTimeline) || chicken.GetController<YOLFChickenController>() is not { } star)
        {
            return;
        }
        IfAlive(star.TimelineAnimSync)?.Follow(m_OutroTimeline);
        TimelineUtility.Bind(m_OutroTimeline, OutroMoves, star.TimelineWorldObjectAnimator);
        TimelineUtility.Bind(m_OutroTimeline, OutroActs, star.AnimationAnimator);
    }
}
