using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;
using Roded.Extensions;

namespace ZARQ.WorldObjects;

/// <summary>Drives the object's <see cref="AnimationController"/>, and goes on when its animation has come to a certain point.</summary>
public class WorldObjectAnimationControllerBehaviour : SelfTriggeringBehavior, ISerializable
{
    public const string ANIMATION_TRIGGER_NAME_KEY = "AnimationTriggerName";

    /// <summary>The behaviour to trigger when an animation passes a mark.</summary>
    public struct sProgressionReachedToTriggerBehaviour
    {
        [Authored]
        public string CallbackID;

        [Authored]
        public WorldObjectBehavior Behaviour;
    }

    [Authored]
    protected AnimationController m_AnimationController;

    /// <summary>This behaviour initializes the controller and disposes it. Switch this off if other code does so.</summary>
    [Authored]
    protected bool m_InitializeAndCleanupController = true;

    [Authored]
    protected string m_TriggerName = "";

    [Authored]
    protected bool m_TriggerEndOnStateEntered;

    [Authored]
    protected string m_StateEnteredTriggerEndStateID = "";

    [Authored]
    protected bool m_TriggerEndOnStateExited;

    [Authored]
    protected string m_StateExitedTriggerEndStateID = "";

    [Authored]
    protected bool m_TriggerEndOnProgressionReached;

    [Authored]
    protected string m_ProgressionReachedTriggerEndCallbackID = "";

    [Authored]
    protected List<sProgressionReachedToTriggerBehaviour> m_CustomProgressionReachedTriggers = [];

    [Authored]
    protected bool m_SetFloat;

    [Authored]
    protected string m_FloatName = "";

    [Authored]
    protected float m_FloatValue;

    [Authored]
    protected bool m_SetFloatRandomly;

    /// <summary>From the first to the second.</summary>
    [Authored]
    protected Vector2 m_RandomFloatRange;

    [Authored]
    protected bool m_SetInt;

    [Authored]
    protected string m_IntName = "";

    [Authored]
    protected int m_IntValue;

    public WorldObjectAnimationControllerBehaviour() => m_TriggerOnActivate = true;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        if (m_InitializeAndCleanupController)
        {
            IfAlive(m_AnimationController)?.Initialize(CurrentWorldObject);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        if (m_InitializeAndCleanupController)
        {
            IfAlive(m_AnimationController)?.Dispose();
        }
    }

    public override void ActivateBehavior()
    {
        if (HasController())
        {
            m_AnimationController.OnAnimationEntered += OnAnimationStateEntered;
            m_AnimationController.OnAnimationExited += OnAnimationStateExited;
            m_AnimationController.OnAnimationProgressionReached += OnProgressionReached;
            AtEnd(StopListening);
            base.ActivateBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        if (!HasController())
        {
            return;
        }
        base.TriggerBehavior();
        if (!string.IsNullOrEmpty(m_TriggerName))
        {
            m_AnimationController.SetTrigger(m_TriggerName);
        }
        if (m_SetFloat)
        {
            m_AnimationController.SetFloat(m_FloatName, m_SetFloatRandomly ? SharedRandom.Range(m_RandomFloatRange.X, m_RandomFloatRange.Y) : m_FloatValue);
        }
        if (m_SetInt)
        {
            m_AnimationController.SetInt(m_IntName, m_IntValue);
        }
    }

    public virtual Hashtable Serialize() => null;

    /// <summary>Code that makes the object can set the animation.</summary>
    public virtual void Deserialize(Hashtable data) => m_TriggerName = data.GetValue(ANIMATION_TRIGGER_NAME_KEY, m_TriggerName);

    protected virtual void OnAnimationStateEntered(string stateID) => EndStateAt(m_TriggerEndOnStateEntered, m_StateEnteredTriggerEndStateID, stateID);

    protected virtual void OnAnimationStateExited(string stateID) => EndStateAt(m_TriggerEndOnStateExited, m_StateExitedTriggerEndStateID, stateID);

    protected virtual void OnProgressionReached(string stateID, string callbackID, float progress)
    {
        TriggerAll([.. m_CustomProgressionReachedTriggers.Where(entry => entry.CallbackID == callbackID).Select(static entry => entry.Behaviour)]);
        EndStateAt(m_TriggerEndOnProgressionReached, m_ProgressionReachedTriggerEndCallbackID, callbackID);
    }

    private void EndStateAt(bool isWanted, string awaited, string reached)
    {
        if (isWanted && awaited == reached)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }

    private bool HasController()
    {
        if (!Alive(m_AnimationController))
        {
            // A thing that is taken away loses all its parts at once.
            if (Alive(CurrentWorldObject))
            {
                Devorni.LogError("WorldObject", "No animation controller for WO Anim Controller Behaviour");
            }
            return false;
        }
        return true;
    }

    private void StopListening()
    {
        m_AnimationController.OnAnimationEntered -= OnAnimationStateEntered;
        m_AnimationController.OnAnimationExited -= OnAnimationStateExited;
        m_AnimationController.OnAnimationProgressionReached -= OnProgressionReached;
    }
}
