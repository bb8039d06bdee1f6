using Engine.Numbers;
using Engine.Objects;
using Roded.Types;
using ZARQ.Characters.Animation;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.StateMachines;
using ZARQ.Utilities;
using Biker = ZARQ.Characters.Character;

namespace ZARQ.TrailPack.Character;

/// <summary>The base of all states of the bikers: they can look at a pup, be surprised, and tell whether the player sees them.</summary>
public abstract class ZQJActivityBaseState : MachineState
{
    public const float ROTATE_DURATION = 0.75f;
    public const float SURPRISE_TIMER_DURATION = 1;

    private const float ShortestWay = 0.00001f;

    [Authored, TypeSafeEnum(typeof(eAnimationEvent))]
    protected string m_SurpriseAnimation = eAnimationEvent.SURPRISE;

    [Authored]
    protected SceneObject m_SurpriseFX;

    [Authored, TypeSafeEnum(typeof(eZQJActivityStateID))]
    protected string m_ActivityStateID = "";

    protected readonly ManualUpdateTimer m_RotateTimer = new(ROTATE_DURATION) { IsHandlingPauseManager = true };
    protected readonly ManualUpdateTimer m_SurpriseTimer = new(SURPRISE_TIMER_DURATION) { IsHandlingPauseManager = true };

    private Vector3 m_LookDirection;

    protected ZQJActivityBaseState()
    {
        Run(m_RotateTimer);
        Run(m_SurpriseTimer, EndSurprise);
        m_RotateTimer.OnUpdate = OnRotationUpdate;
    }

    [AliveOrNull]
    protected ZQJActivityContext ActivityContext => IfAlive(m_MachineContext) as ZQJActivityContext;

    [AliveOrNull]
    protected ZQJActivityController Controller => ActivityContext?.Controller;

    [AliveOrNull]
    protected Biker Character => Controller?.Character;

    [AliveOrNull]
    protected Biker PlayerCurrentCharacter => Controller?.CharacterService?.CurrentCharacter;

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        StateId = m_ActivityStateID;
    }

    protected void LookAt(Vector3 direction)
    {
        m_LookDirection = direction;
        m_RotateTimer.Start();
    }

    protected void StopLookAt() => m_RotateTimer.Stop();

    protected virtual void PlaySurpriseAnimation()
    {
        if (Controller?.AnimationController is not { } animation)
        {
            return;
        }
        m_SurpriseTimer.Start();
        if (PlayerCurrentCharacter is { } player)
        {
            LookAt((player.Transform.Position - Character.Transform.Position).Normalized);
        }
        animation.TriggerAnimationEvent(m_SurpriseAnimation, EndSurprise);
        IfAlive(m_SurpriseFX)?.SetActive(true);
        SFX.Play("ZARQ_Bunny_Surprise");
    }

    /// <summary>Called twice while the state lasts: when they have looked surprised, and when the time for it is over.</summary>
    protected virtual void OnSurpriseAnimationDone()
    {
    }

    /// <summary>The bikers are near and well in the picture, or so near that the picture doesn't matter.</summary>
    protected bool HasEncounteredPlayer()
    {
        if (PlayerCurrentCharacter is not { } player || player.IsCharacterBusy)
        {
            return false;
        }
        if (Controller.CameraService?.MainCamera is not { } camera)
        {
            return true;
        }
        if (DistanceToPlayer() < Controller.ActivityStats.CollideDistance)
        {
            return true;
        }
        var (at, margin) = (camera.WorldToViewport(Character.Transform.Position), Controller.ActivityStats.DetectionMargin);
        return camera.ComponentEnabled && at.Z > 0 && at.X > margin && at.X < 1 - margin && at.Y > margin && at.Y < 1 - margin && DistanceToPlayer() < Controller.ActivityStats.DetectionDistance;
    }

    /// <summary>The bikers are far away and far outside the picture.</summary>
    protected bool IsOffScreen()
    {
        if (PlayerCurrentCharacter is null || Controller.CameraService?.MainCamera is not { } camera)
        {
            return true;
        }
        var (at, margin) = (camera.WorldToViewport(Character.Transform.Position), Controller.ActivityStats.DetectionMargin);
        return camera.ComponentEnabled && (at.X < -margin || at.X > 1 + margin || at.Y < -margin || at.Y > 1 + margin) && DistanceToPlayer() > Controller.ActivityStats.DetectionDistance;
    }

    protected float DistanceToPlayer() => Vector3.Distance(PlayerCurrentCharacter.Transform.Position, Character.Transform.Position);

    private void EndSurprise()
    {
        IfAlive(m_SurpriseFX)?.SetActive(false);
        // Called away meanwhile, they mustn't ride off from there.
        if (ActivityContext?.CurrentMachineState == this)
        {
            OnSurpriseAnimationDone();
        }
    }

    private void OnRotationUpdate()
    {
        if (m_LookDirection.Length > ShortestWay && Character is { } character)
        {
            character.Transform.Rotation = Quaternion.Slerp(character.Transform.Rotation, Quaternion.Look(m_LookDirection), m_RotateTimer.Ratio);
        }
    }
}
