using System.Collections.Generic;
using System.Linq;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Takes the fruit from a pup that brings one, and lets it fly into the mixer.</summary>
[EndsActivity]
public class SmoothieDropZoneBehaviour : WorldObjectBehavior
{
    // Seconds.
    private const float MOVE_TO_DURATION = 0.5f;

    /// <summary>The way into the mixer.</summary>
    [Authored]
    private List<Transform> m_MoveToAnchors = [];

    private Vector3[] m_MoveToPositions = [];
    private Tween m_MoveToTweener;
    private FruitController m_CurrentFruitController;

    [AliveOrNull]
    private SmoothieMixerController Mixer => CurrentWorldObject?.GetController<SmoothieDropZoneController>()?.SmoothieMixerController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_MoveToPositions = [.. m_MoveToAnchors.Select(static anchor => anchor.Position)];
    }

    public override void Dispose()
    {
        m_MoveToTweener?.Kill();
        base.Dispose();
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        TryTakeFruit(caster);
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        TryTakeFruit(caster);
    }

    private void TryTakeFruit(ZoneDetectionCasterController caster)
    {
        if (Mixer is not { CanReceiveFruit: true } mixer || Alive(m_CurrentFruitController)
            || caster.Character?.GetCharacterController<BasePickupController>() is not { } pickup || pickup.GetCarried<FruitController>() is not { } fruit)
        {
            return;
        }
        m_CurrentFruitController = fruit;
        m_MoveToTweener?.Kill();
        if (mixer is { IsFirstFruitFilled: true, IsNextSpawnLiquidObject: true })
        {
            pickup.ReleaseObjectWithoutDrop(true);
        }
        else
        {
            pickup.ReleaseObjectWithoutDrop(true, new KeyValuePair<string, object>("PickupNbTreatsWon", 0));
        }
        fruit.WorldObject.Transform.SetParent(CurrentWorldObject.Transform);
        m_MoveToTweener = fruit.WorldObject.Transform.TweenPath(m_MoveToPositions, MOVE_TO_DURATION).WithEase(Ease.Linear).OnCompleted(OnFruitArrived);
        SFX.Play("ZARQ_Smoothie_FruitPlace");
        mixer.OnFruitInDropZone();
    }

    private void OnFruitArrived()
    {
        if (IfAlive(m_CurrentFruitController) is { } fruit)
        {
            Mixer?.ReceiveFruit(fruit.FruitType);
            fruit.ProcessBeingUsedByMixer();
        }
        m_CurrentFruitController = null;
        Tell(SandboxActivityGameEvent.eSandboxActivityStatus.STARTED);
        Tell(SandboxActivityGameEvent.eSandboxActivityStatus.ENDED);
    }

    private void Tell(SandboxActivityGameEvent.eSandboxActivityStatus status)
        => SandboxActivityGameEvent.SendEvent(CurrentWorldObject?.WorldObjectData, status, SandboxActivityGameEvent.eCompleteDetail.NONE, false, false, 0);
}
