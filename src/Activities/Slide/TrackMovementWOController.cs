using Engine.Objects;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Racing;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Shows what happens to a pup on a slide with lanes: it leans when it changes lanes, and is dizzy when it has hit something.</summary>
public sealed class TrackMovementWOController : WorldObjectBaseController
{
    private const string LEAN_ANIM_FLOAT = "InVehicleLean";
    private const float DEFAULT_LEAN = 0;
    private const float LEAN_LEFT = -1.5f;
    private const float LEAN_RIGHT = 1.5f;

    /// <summary>In seconds.</summary>
    private const float LeansFor = 0.1f;

    [Authored, TypeSafeEnum(typeof(eAnimationEvent))]
    private string m_CharacterDizzyAnim = eAnimationEvent.DIZZY;

    [Authored]
    private DynamicTrackMovementHandler m_MovementHandler;

    [Authored]
    private WorldObjectBehavior m_ObstacleSpinAnim;

    [Authored]
    private WorldObjectBehavior m_SwitchLeftAnim;

    [Authored]
    private WorldObjectBehavior m_SwitchRightAnim;

    [Authored]
    private WorldObjectBehavior m_LaneTrailBehaviour;

    [Authored]
    private WorldObjectBehavior _triggerBehaviourOnSlowdownStart;

    [Authored]
    private WorldObjectBehavior _triggerBehaviorOnSlowdownEnded;

    /// <summary>The context whose states switch it on and off; without one, that of its own object.</summary>
    [Authored]
    private WorldObjectContext m_MinigameContext;

    [Authored]
    private string m_GameplayState = "GameplayState";

    [Authored]
    private string m_IdleState = "IdleState";

    private readonly ManualUpdateTimer m_ResetLeanTimer = new(LeansFor);
    private CharacterAnimationController m_AnimationController;

    // The vehicle whose events it handles: one that slides, or else that of the pup.
    private DynamicTrackMovementHandler m_Heard;

    public TrackMovementWOController() => Run(m_ResetLeanTimer, ResetLean);

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_MinigameContext = IfAlive(m_MinigameContext) ?? worldObject.Context;
        m_MinigameContext.OnNewStateBegin += OnStateUpdated;
        AtEnd(() => m_MinigameContext.OnNewStateBegin -= OnStateUpdated);
    }

    public override void Dispose()
    {
        Listen(false);
        base.Dispose();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        IfAlive(m_MovementHandler)?.ManualUpdate(deltaTime);
    }

    private void OnStateUpdated(WorldObjectContext context)
    {
        if (context.CurrentWorldObjectState?.StateId == m_GameplayState)
        {
            Listen(true);
        }
        else if (context.CurrentWorldObjectState?.StateId == m_IdleState)
        {
            Listen(false);
        }
    }

    private void Listen(bool isListening)
    {
        var pup = isListening ? Locator.Get<CharacterService>()?.CurrentCharacter : null;
        m_AnimationController = IfAlive(pup)?.GetCharacterController<CharacterAnimationController>();
        if (Alive(m_Heard))
        {
            m_Heard.OnSlowdownStarted -= OnSlowdownStarted;
            m_Heard.OnSlowdownTimerEnded -= OnSlowdownEnded;
            m_Heard.OnLaneChanged -= OnTrackLaneChanged;
        }
        m_Heard = isListening ? IfAlive(m_MovementHandler) ?? IfAlive(pup)?.GetCharacterController<DynamicTrackMovementController>()?.MovementHandler : null;
        if (Alive(m_Heard))
        {
            m_Heard.OnSlowdownStarted += OnSlowdownStarted;
            m_Heard.OnSlowdownTimerEnded += OnSlowdownEnded;
            m_Heard.OnLaneChanged += OnTrackLaneChanged;
        }
    }

    private void OnSlowdownStarted()
    {
        IfAlive(m_ObstacleSpinAnim)?.TriggerBehavior();
        IfAlive(m_AnimationController)?.TriggerAnimationEvent(m_CharacterDizzyAnim);
        IfAlive(_triggerBehaviourOnSlowdownStart)?.TriggerBehavior();
    }

    private void OnSlowdownEnded() => IfAlive(_triggerBehaviorOnSlowdownEnded)?.TriggerBehavior();

    private void OnTrackLaneChanged(bool positiveSwipe, bool didTrick)
    {
        m_ResetLeanTimer.Stop();
        IfAlive(m_AnimationController)?.SetAnimatorFloat(LEAN_ANIM_FLOAT, positiveSwipe ? LEAN_RIGHT : LEAN_LEFT);
        m_ResetLeanTimer.Start();
        if (!didTrick)
        {
            IfAlive(positiveSwipe ? m_SwitchRightAnim : m_SwitchLeftAnim)?.TriggerBehavior();
        }
        IfAlive(m_LaneTrailBehaviour)?.TriggerBehavior();
    }

    private void ResetLean() => IfAlive(m_AnimationController)?.SetAnimatorFloat(LEAN_ANIM_FLOAT, DEFAULT_LEAN);
}
